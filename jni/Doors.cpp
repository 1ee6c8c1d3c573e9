#include "core/GameApplication.h"
#include "engine/Director.h"
#include "engine/Java.h"
#include "engine/Scheduler.h"
#include "engine/files/Settings.h"
#include "player/data/Accounts.h"
#include "player/data/ZR_SDKManager.h"

// What the application's Java part calls. Whatever thread a call comes on, its work is done by the main thread in the
// next frame, whichever scene runs then.

#define DOOR(result, name) extern "C" JNIEXPORT result JNICALL Java_com_dravolt_common_##name

extern "C" JNIEXPORT jint JNICALL JNI_OnLoad(JavaVM* machine, void*)
{
    java::setMachine(machine);
    return JNI_VERSION_1_4;
}

// The game, from its first picture to its last. The calling thread becomes the main thread.
DOOR(jboolean, ProjectZR_rendererNativeInit)(JNIEnv*, jobject, jint width, jint height)
{
    settings::set("PACKEAGE", "com/dravolt/common/");
    return GameApplication().run(width, height);
}

DOOR(void, ProjectZR_quit)(JNIEnv*, jobject) { scheduler::post(director::stop); }
DOOR(void, ProjectZR_playover)(JNIEnv*, jobject) { scheduler::post(GameApplication::goGame); }

DOOR(jstring, JavaToCppHelper_keptName)(JNIEnv* java, jclass, jstring old, jstring fresh)
{
    if (settings::getText("device").empty())
        settings::set("device", java::fromJava(java, accounts::remembered().name.empty() ? fresh : old));
    return java::toJava(java, settings::getText("device"));
}

DOOR(void, UCSDKManager_login)(JNIEnv* java, jobject, jstring session)
{
    scheduler::post(
        [session = java::fromJava(java, session)] { ZR_SDKManager::getInstance()->login(session); });
}

DOOR(void, UCSDKManager_toLogout)(JNIEnv*, jobject)
{
    scheduler::post([] { ZR_SDKManager::getInstance()->logout(); });
}

DOOR(void, UCSDKManager_payFail)(JNIEnv*, jobject)
{
    scheduler::post([] { ZR_SDKManager::getInstance()->onBuyFail(); });
}

// The activity's own word for background and foreground. The game's window has another, which does more.
DOOR(void, WeiboManager_enterBackGround)(JNIEnv*, jobject) { scheduler::post(EnterBackGroud); }
DOOR(void, WeiboManager_enterFront)(JNIEnv*, jobject) { scheduler::post(EnterFront); }

// The game has nothing to do here, but Java wants them to be there.
DOOR(void, UCSDKManager_payCancel)(JNIEnv*, jobject) {}
DOOR(void, ProjectZR_weiXinSuccess)(JNIEnv*, jobject) {}
DOOR(void, ProjectZR_weiXinFail)(JNIEnv*, jobject) {}
DOOR(void, WeiboManager_loginSucess)(JNIEnv*, jobject) {}
DOOR(void, WeiboManager_loginFail)(JNIEnv*, jobject) {}
DOOR(void, WeiboManager_onLogOutSuccess)(JNIEnv*, jobject) {}
DOOR(void, WeiboManager_shareSucess)(JNIEnv*, jobject) {}
DOOR(void, WeiboManager_shareFail)(JNIEnv*, jobject) {}
DOOR(void, WeiboManager_shareFailRepeate)(JNIEnv*, jobject) {}

// The keys of the microblogs and the messenger belong to the Java part.
DOOR(jstring, WeiboManager_sinaAppKey)(JNIEnv* java, jobject) { return java::toJava(java, ""); }
DOOR(jstring, WeiboManager_sinaAppSeceret)(JNIEnv* java, jobject) { return java::toJava(java, ""); }
DOOR(jstring, WeiboManager_sinaURL)(JNIEnv* java, jobject) { return java::toJava(java, ""); }
DOOR(jstring, WeiboManager_sinaName)(JNIEnv* java, jobject) { return java::toJava(java, ""); }
DOOR(jstring, WeiboManager_tcAppKey)(JNIEnv* java, jobject) { return java::toJava(java, ""); }
DOOR(jstring, WeiboManager_tcAppSeceret)(JNIEnv* java, jobject) { return java::toJava(java, ""); }
DOOR(jstring, WeiboManager_tcURL)(JNIEnv* java, jobject) { return java::toJava(java, ""); }
DOOR(jstring, WeiboManager_tcName)(JNIEnv* java, jobject) { return java::toJava(java, ""); }
DOOR(jstring, WeChatSDkManager_getAppIdNative)(JNIEnv* java, jobject) { return java::toJava(java, ""); }

extern "C" JNIEXPORT jstring JNICALL
Java_net_dravolt_hmr27_uc_wxapi_WXEntryActivity_getAppIdNative(JNIEnv* java, jobject)
{
    return java::toJava(java, "");
}
