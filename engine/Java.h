#pragma once

#include <jni.h>
#include <string>
#include <string_view>
#include <vector>

// Calls into the application's Java part. Without a virtual machine (tests, the gallery), without the class or
// without the method, each call answers false, 0, "" or nothing.
namespace java {

void setMachine(JavaVM* machine);
JavaVM* machine();

// An argument of a call: bool, int or text.
struct Value {
    enum class Kind { Bool, Int, Text } kind;
    int number = 0;
    std::string text;
    Value(bool value) : kind(Kind::Bool), number(value) {}
    Value(int value) : kind(Kind::Int), number(value) {}
    Value(std::string_view value) : kind(Kind::Text), text(value) {}
    Value(const std::string& value) : kind(Kind::Text), text(value) {}
    Value(const char* value) : kind(Kind::Text), text(value) {}
};
using Values = std::vector<Value>;

// Static methods, or methods of the class's single object ("instance" or "getInstance", when `single` names it).
struct Method {
    std::string_view path; // "com/example/Device"
    std::string_view name;
    std::string_view signature; // "(I)Ljava/lang/String;"
    std::string_view single = {};
};
void call(const Method& method, const Values& values = {});
bool callBool(const Method& method, const Values& values = {});
int callInt(const Method& method, const Values& values = {});
std::string callText(const Method& method, const Values& values = {});

// Text that came from Java, as UTF-8.
std::string text(JNIEnv* environment, jstring string);

}
