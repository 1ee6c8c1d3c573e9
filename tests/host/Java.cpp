/*
 * Starts a single Java machine for the whole test process, hands it to the game's Java bridge and
 * loads the application's class.
 */
#include "Java.h"

#include "engine/Java.h"

#include <cstdlib>
#include <iterator>

JNIEnv_* startJava()
{
    // A process can create only one machine, so the first result is kept, even a null. The
    // environment belongs to the thread that made the first call.
    static JNIEnv* environment = [] {
        setenv("GAME_MAC", "劉備的\U0001F4F1", 1);
        setenv("TZ", "UTC", 1);
        JavaVMOption options[] = {{const_cast<char*>("-Djava.class.path=" BUILD "/host"), nullptr},
                                  {const_cast<char*>("-Djava.library.path=" BUILD), nullptr}};
        JavaVMInitArgs arguments{JNI_VERSION_1_4, std::size(options), options, false};
        JavaVM* machine = nullptr;
        void* started = nullptr;
        const bool works = JNI_CreateJavaVM(&machine, &started, &arguments) == JNI_OK;
        java::setMachine(machine);
        if (!works) return static_cast<JNIEnv*>(nullptr);
        auto* java = static_cast<JNIEnv*>(started);
        // Brings the library along, as when the game starts from there.
        java->FindClass("com/dravolt/common/ProjectZR");
        return java;
    }();
    return environment;
}
