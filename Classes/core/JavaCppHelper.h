#pragma once

#include "engine/Java.h"
#include "engine/files/Settings.h"

// A method of one of the application's own Java classes, which lie where the setting "PACKEAGE" says.
inline java::Method inJava(const std::string& type, const std::string& method, const std::string& signature,
                           const std::string& single = {})
{
    return {settings::getText("PACKEAGE") + type, method, signature, single};
}
