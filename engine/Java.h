#pragma once

#include <jni.h>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

// Calls into the application's Java part, from the main thread. Without a virtual machine (tests, the
// gallery), without the class or without the method, each call answers false, 0, "" or nothing.
namespace java {

void setMachine(JavaVM* machine);

using Values = std::vector<std::variant<bool, int, std::string>>;

// A static method, or a method of the class's single object, which the static method `single` gives.
struct Method {
    std::string path; // "com/example/Device"
    std::string name;
    std::string signature; // "(I)Ljava/lang/String;"
    std::string single = {};
};
void call(const Method& method, const Values& values = {});
bool callBool(const Method& method, const Values& values = {});
int callInt(const Method& method, const Values& values = {});
std::string callText(const Method& method, const Values& values = {});

// Text crosses the border as UTF-8 bytes; Java's own form of UTF-8 writes some characters differently.
std::string fromJava(JNIEnv* environment, jstring text);
jstring toJava(JNIEnv* environment, std::string_view text);

}
