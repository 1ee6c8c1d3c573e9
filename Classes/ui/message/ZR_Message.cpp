#include "ui/message/ZR_Message.h"

#include "ui/message/ZR_MessageBox.h"

#include "engine/Director.h"

namespace {

constexpr int kMessageBoxTag = 654321, kMessageLiteTag = 654322;
constexpr int boxZ = 20000; // in front of whatever has asked

Node* shown(int tag)
{
    Scene* scene = director::runningScene();
    return scene ? scene->child(tag) : nullptr;
}

void show(View* box, int tag = -1)
{
    if (Scene* scene = director::runningScene()) scene->add(box, boxZ, tag);
}

}

void ZR_Message::removeALLMessage()
{
    if (Node* box = shown(kMessageBoxTag)) box->removeFromParent();
}

void ZR_Message::removeWait()
{
    if (auto* box = dynamic_cast<ZR_MessageBox3*>(shown(kMessageBoxTag))) box->removeFromParent();
}

void ZR_Message::wait(float seconds, std::function<void()> timedOut)
{
    removeALLMessage();
    show(make<ZR_MessageBox3>(seconds, std::move(timedOut)), kMessageBoxTag);
}

void ZR_Message::toast(std::string_view text)
{
    if (Node* toast = shown(kMessageLiteTag)) toast->removeFromParent();
    show(make<ZR_MessageBox4>(text), kMessageLiteTag);
}

void ZR_Message::removeReadToast()
{
    auto* toast = dynamic_cast<ZR_MessageBox4*>(shown(kMessageLiteTag));
    if (toast && toast->isRead) toast->removeFromParent();
}

View* ZR_Message::box(const Box& box)
{
    removeALLMessage();
    const auto shown = make<ZR_MessageBox2>(box);
    show(shown, kMessageBoxTag);
    return shown;
}

View* ZR_Message::box(std::string_view title, std::string_view text, std::function<void()> then)
{
    return box({.title = std::string(title), .text = std::string(text), .then = std::move(then)});
}

void ZR_Message::edit(std::string_view title, std::string_view placeholder, std::string_view yes,
                      std::function<void(const std::string&)> then)
{
    show(make<ZR_MessageBox5>(title, placeholder, yes, std::move(then)));
}
