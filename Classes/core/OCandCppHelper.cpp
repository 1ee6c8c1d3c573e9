/*
 * Passes the game's questions and orders to Java methods of the application, and has two helpers
 * that stay on the C++ side: a check of chat text and the way out of a scene. Plain questions for
 * a text go through ask, links through openLink and reminders through tellReminders, so each of
 * these has one place where its Java class is named. The signature given with a call has to match
 * the Java method and the values, in type and order.
 */
#include "core/OCandCppHelper.h"

#include "core/JavaCppHelper.h"
#include "engine/Director.h"
#include "engine/Log.h"
#include "engine/Utf8.h"

#include <algorithm>

namespace {

std::string ask(const std::string& question)
{
    return java::callText(inJava("JavaToCppHelper", question, "()Ljava/lang/String;"));
}

// It comes from the network, and must not start anything else on the device.
void openLink(const std::string& method, const std::string& link)
{
    const auto begins = [&](std::string_view scheme) { return link.starts_with(scheme); };
    if (begins("https://") || begins("http://") || begins("market://"))
        java::call(inJava("JavaToCppHelper", method, "(Ljava/lang/String;)V"), {link});
    else
        logError("A link that isn't one");
}

void tellReminders(const std::string& method, const std::string& signature, const java::Values& values = {})
{
    java::call(inJava("PushMessageManager", method, signature, "instance"), values);
}

}

std::string OCandCppHelper::getVervion() { return ask("getVersion"); }
std::string OCandCppHelper::getProjectID() { return ask("getProjectID"); }
std::string OCandCppHelper::getProjectName() { return ask("getProductName"); }
std::string OCandCppHelper::getUniString() { return ask("getDevID"); }
std::string OCandCppHelper::getMacAddress() { return ask("getMacAddress"); }
bool OCandCppHelper::isconnectWIFI()
{
    return java::callBool(inJava("JavaToCppHelper", "isconnectWIFI", "()Z"));
}
bool OCandCppHelper::isconnect3G() { return java::callBool(inJava("JavaToCppHelper", "isconnect3G", "()Z")); }
int OCandCppHelper::getMem() { return java::callInt(inJava("JavaToCppHelper", "getRam", "()I")); }

void OCandCppHelper::goUpdate(const std::string& link) { openLink("update", link); }
void OCandCppHelper::goUpUrl(const std::string& link) { openLink("goUpUrl", link); }

void OCandCppHelper::setLockSceen(bool keepOn)
{
    // The Java method takes an int, as "(I)V" says, so the bool is turned into 1 or 0.
    java::call(inJava("ProjectZR", "lockSceen", "(I)V", "getInstance"), {keepOn ? 1 : 0});
}

void OCandCppHelper::playVideo()
{
    java::call(inJava("ProjectZR", "playVideo", "(Ljava/lang/String;)V"), {"video/startvideo.mp4"});
}

void OCandCppHelper::setLocalTips(const std::string& text, int seconds, const std::string& name)
{
    tellReminders("pushMessage", "(Ljava/lang/String;ILjava/lang/String;)V", {text, seconds, name});
}

void OCandCppHelper::cancelLocalTips(const std::string& name)
{
    tellReminders("cancelMessage", "(Ljava/lang/String;)V", {name});
}

void OCandCppHelper::removeAllMessage() { tellReminders("removeAllMessage", "()V"); }

bool OCandCppHelper::safeContentChect(const std::string& text)
{
    // Ranges of code points, both ends included. "中" (U+4E2D) lies in the fourth; a Cyrillic "Ж"
    // (U+0416) falls between the first two and an emoji such as U+1F600 lies beyond the last, so
    // either one makes the whole text fail. An empty text passes.
    static constexpr std::pair<char32_t, char32_t> known[] = {
        {0, 0x36E}, {0x2000, 0x2BFF}, {0x3000, 0x303F}, {0x4E00, 0x9FFF}, {0xFF00, 0xFFEF}};
    const auto isKnown = [](char32_t character) {
        return std::ranges::any_of(
            known, [&](auto& range) { return character >= range.first && character <= range.second; });
    };
    return std::ranges::all_of(characters(text), isKnown);
}

void OCandCppHelper::wnb_popscene()
{
    // The scene goes first, since pictures that it still holds would not count as unused.
    director::popScene();
    director::dropUnusedPictures();
}
