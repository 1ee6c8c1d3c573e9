#pragma once

#include "ui/message/ZR_Message.h"

#include "engine/nodes/EditBox.h"
#include "engine/nodes/View.h"

// A message or a question, with one or two buttons.
class ZR_MessageBox2 : public View
{
public:
    explicit ZR_MessageBox2(const ZR_Message::Box& box);
    bool isAnswered = false;

private:
    bool refresh(); // shows what is asked now; true when he has read that, also its numbers
    void answer(const std::function<void()>& callback);

    const std::function<std::string()> m_asks;
    double m_changedAt = -1;
    Ref<Label> m_title, text_message;
    Ref<Button> m_onOk, m_onOk2, m_onCancel;
};

void showNextBox(); // that has waited for the one before it

// The wheel that turns while a request is on its way. It shows itself only when the answer takes a while.
class ZR_MessageBox3 : public View
{
public:
    ZR_MessageBox3();
    void onExit() override;

private:
    Ref<Node> m_wheel;
};

// A line of text that goes by itself.
class ZR_MessageBox4 : public View
{
public:
    explicit ZR_MessageBox4(std::string_view text);
    const std::string& text() const { return text_message->text(); }
    float height() const { return frame->size().height; }
    void stepAside(Point finger); // who goes on pressing there meets his button
    bool isRead = false;          // it has been there long enough

private:
    Ref<Label> text_message;
    Ref<Node> frame;
};

// Asks the player for a line of text.
class ZR_MessageBox5 : public View
{
public:
    ZR_MessageBox5(std::string_view title, std::string_view placeholder, std::string_view yes,
                   std::function<void(const std::string&)> then);

private:
    Ref<Label> m_title;
    Ref<Button> m_onOk2;
    Ref<EditBox> m_edit;
};
