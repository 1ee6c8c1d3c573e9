#pragma once

#include <string>

// The beginning of a window's class, from the names in its layout file.
namespace CodeGeneratorDebug {

// Header and source, one below the other. Empty when there is no such file.
std::string windowClass(const std::string& className, const std::string& layoutFile);

}
