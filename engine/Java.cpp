/*
 * Calls Java methods through JNI, either static ones or those of a single object that a static
 * getter returns. The public calls go through ask(), which finds the environment of the current
 * thread, makes the call, clears and logs an exception, and reads the answer. setMachine() has to
 * come first: without it, or on a thread that Java doesn't know, the answer is 0, false or an
 * empty text.
 */
#include "engine/Java.h"

#include "engine/Log.h"

namespace java {
namespace {

JavaVM* theMachine = nullptr;

// After an error, Java refuses everything until the exception is taken away.
bool failed(JNIEnv* java)
{
    // Asked before the clearing, which would wipe out the answer.
    const bool thrown = java->ExceptionCheck();
    java->ExceptionClear();
    return thrown;
}

jvalue asJava(JNIEnv* java, const Values::value_type& value)
{
    // The type of each value must fit the signature, as JNI doesn't convert or check it. Whatever
    // is neither text nor int is taken for a bool, so a further type needs its own line here.
    if (const auto* text = std::get_if<std::string>(&value)) return {.l = toJava(java, *text)};
    if (const auto* number = std::get_if<int>(&value)) return {.i = *number};
    return {.z = std::get<bool>(value)};
}

jobject singleObject(JNIEnv* java, jclass type, const Method& method)
{
    // For the path "org/example/Shop" this is "()Lorg/example/Shop;": the getter takes nothing and
    // has to be declared with exactly that class.
    const std::string signature = "()L" + method.path + ";";
    const jmethodID getter = java->GetStaticMethodID(type, method.single.c_str(), signature.c_str());
    return getter ? java->CallStaticObjectMethod(type, getter) : nullptr;
}

jvalue callStatic(JNIEnv* java, jclass type, jmethodID method, char result, const jvalue* values)
{
    switch (result) {
    case 'Z': return {.z = java->CallStaticBooleanMethodA(type, method, values)};
    case 'I': return {.i = java->CallStaticIntMethodA(type, method, values)};
    case 'V': java->CallStaticVoidMethodA(type, method, values); return {};
    default: return {.l = java->CallStaticObjectMethodA(type, method, values)};
    }
}

jvalue callObject(JNIEnv* java, jobject object, jmethodID method, char result, const jvalue* values)
{
    switch (result) {
    case 'Z': return {.z = java->CallBooleanMethodA(object, method, values)};
    case 'I': return {.i = java->CallIntMethodA(object, method, values)};
    case 'V': java->CallVoidMethodA(object, method, values); return {};
    default: return {.l = java->CallObjectMethodA(object, method, values)};
    }
}

jvalue call(JNIEnv* java, const Method& method, const Values& values)
{
    std::vector<jvalue> arguments;
    for (const auto& value : values) arguments.push_back(asJava(java, value));

    const jclass type = java->FindClass(method.path.c_str());
    // A missing class, like a missing method, leaves an exception pending that forbids most
    // further calls. Hence the immediate return; ask() then clears and logs it.
    if (!type) return {};
    // The letter after the bracket is the result: Z in "(Ljava/lang/String;I)Z".
    const char result = method.signature[method.signature.find(')') + 1];
    if (method.single.empty()) {
        const jmethodID id = java->GetStaticMethodID(type, method.name.c_str(), method.signature.c_str());
        return id ? callStatic(java, type, id, result, arguments.data()) : jvalue{};
    }
    const jobject object = singleObject(java, type, method);
    // A getter that returns null throws nothing, so the answer is then empty without a line in the
    // log.
    if (!object) return {};
    const jmethodID id = java->GetMethodID(type, method.name.c_str(), method.signature.c_str());
    return id ? callObject(java, object, id, result, arguments.data()) : jvalue{};
}

// Calls, and reads the answer while the Java objects of this call still live.
template <class Read>
auto ask(const Method& method, const Values& values, Read read) -> decltype(read(nullptr, jvalue{}))
{
    void* environment = nullptr;
    if (!theMachine || theMachine->GetEnv(&environment, JNI_VERSION_1_4) != JNI_OK) return {};
    auto* java = static_cast<JNIEnv*>(environment);
    // Local references made from here on, such as texts, classes and the answer, are released
    // together by PopLocalFrame. Without it they would pile up when native code calls often
    // without returning to Java.
    java->PushLocalFrame(16);
    const jvalue answer = call(java, method, values);
    // Has to come before the reading, since fromJava() makes JNI calls itself.
    const bool broken = failed(java);
    if (broken) logError("Java has no answer to {}.{}{}", method.path, method.name, method.signature);
    // After an exception the answer is worth nothing and isn't read. What `read` returns must be a
    // copy, as the Java objects go with the next line.
    auto result = broken ? decltype(read(java, answer))() : read(java, answer);
    java->PopLocalFrame(nullptr);
    return result;
}

}

void setMachine(JavaVM* machine) { theMachine = machine; }

void call(const Method& method, const Values& values)
{
    // The 0 is only there because ask() needs a result that it can store.
    ask(method, values, [](JNIEnv*, jvalue) { return 0; });
}

bool callBool(const Method& method, const Values& values)
{
    return ask(method, values, [](JNIEnv*, jvalue answer) { return answer.z == JNI_TRUE; });
}

int callInt(const Method& method, const Values& values)
{
    return ask(method, values, [](JNIEnv*, jvalue answer) { return answer.i; });
}

std::string callText(const Method& method, const Values& values)
{
    return ask(method, values,
               [](JNIEnv* java, jvalue answer) { return fromJava(java, static_cast<jstring>(answer.l)); });
}

std::string fromJava(JNIEnv* java, jstring text)
{
    if (!text) return {};
    const jclass type = java->FindClass("java/lang/String");
    // Java encodes the text itself, because JNI's own text functions use a modified UTF-8, in
    // which an emoji takes six bytes and not four.
    const jmethodID getBytes = java->GetMethodID(type, "getBytes", "(Ljava/lang/String;)[B");
    const jobject answer = java->CallObjectMethod(text, getBytes, java->NewStringUTF("utf-8"));
    const auto bytes = static_cast<jbyteArray>(answer);
    // Sized in bytes, not characters: two Chinese characters such as those in "确定" need six.
    std::string result(java->GetArrayLength(bytes), '\0');
    java->GetByteArrayRegion(bytes, 0, result.size(), reinterpret_cast<jbyte*>(result.data()));
    return result;
}

jstring toJava(JNIEnv* java, std::string_view text)
{
    // The length is passed along, so the text needs no zero at its end.
    const jbyteArray bytes = java->NewByteArray(text.size());
    java->SetByteArrayRegion(bytes, 0, text.size(), reinterpret_cast<const jbyte*>(text.data()));
    const jclass type = java->FindClass("java/lang/String");
    const jmethodID fromBytes = java->GetMethodID(type, "<init>", "([BLjava/lang/String;)V");
    // A local reference: inside ask() it lasts until the frame is popped.
    return static_cast<jstring>(java->NewObject(type, fromBytes, bytes, java->NewStringUTF("utf-8")));
}

}
