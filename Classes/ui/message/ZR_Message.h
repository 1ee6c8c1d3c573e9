#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>

class View;

// The one voice in which the game talks to the player outside its windows. Boxes that come together are read one after
// the other; the wheel that turns while a request is on its way covers them.
class ZR_Message
{
public:
    // A wheel covers the screen as long as somebody holds one of these, whatever comes and goes.
    using Wheel = std::shared_ptr<const void>;
    [[nodiscard]] static Wheel turnWheel();
    // What comes at this height is to be seen, and put away, though he still waits.
    static void putWheelBelow(int z);

    // A line that goes away by itself, below those that are still being read.
    static void toast(std::string_view text);
    static void removeReadToast(); // unless it has just come

    // A message with one button, or a question where there is a word for no. The box closes after its callback.
    struct Box {
        std::string title = {}, text = {};
        std::string yes = "确定", no = {};
        std::function<void()> then = {}, otherwise = {};
        // Instead of a text: the question as it stands, where that depends on what may change while he reads, such as a
        // price. He never says yes to another one than he has read; when it has become empty, the box goes.
        std::function<std::string()> asks = {};
    };
    static View* box(const Box& box);
    static View* box(std::string_view title, std::string_view text, std::function<void()> then = {});

    // Asks for a line of text.
    static void edit(std::string_view title, std::string_view placeholder, std::string_view yes,
                     std::function<void(const std::string& text)> then);

    // Takes away all boxes, also those that wait; toasts stay.
    static void removeALLMessage();
};
