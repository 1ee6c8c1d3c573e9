#pragma once

#include <functional>
#include <string_view>

// The one voice of the game outside its windows: boxes to be read, the wait box over a running request,
// toasts.
class ZR_Message
{
public:
    static void wait(float seconds, std::string_view text = {});
    static void removeWait();       // only the wait box
    static void removeALLMessage(); // the wait box, or the box that is being read

    static void toast(std::string_view text);
    static void showMessage(std::string_view text); // a toast, too
    static void box(std::string_view title, std::string_view text, std::string_view button = "确定",
                    std::function<void()> then = {});
};
