/*
 * Builds the boxes, the wheel and the passing line from their layouts; members and handlers are
 * bound before open() and used only after it. A question compares its label with what it would ask
 * now, four times a second and again at a yes, so that a changed price isn't agreed to unread. An
 * answered box ends by calling showNextBox(), and one wheel takes over from another through
 * turnedUntil.
 */
#include "ui/message/ZR_MessageBox.h"

#include "ui/message/Notice.h"

#include "engine/Scheduler.h"
#include "engine/Sight.h"

ZR_MessageBox2::ZR_MessageBox2(const ZR_Message::Box& box) : m_asks(box.asks)
{
    BIND(m_title, text_message, m_onOk, m_onOk2, m_onCancel);
    const auto agree = [this, then = box.then] {
        if (refresh()) answer(then);
    };
    click("onConfirmClicked", agree);
    click("onConfirmClicked2", agree);
    click("onBackClicked", [this, otherwise = box.otherwise] { answer(otherwise); });
    open("ccbfiles/gui_warning_messagebox.ccbi");

    const bool isQuestion = !box.no.empty();
    m_title->setText(box.title);
    m_title->setVisible(!box.title.empty());
    text_message->setText(box.asks ? box.asks() : box.text);
    m_onOk->setTitle(box.yes);
    m_onOk->setVisible(isQuestion);
    m_onCancel->setTitle(box.no);
    m_onCancel->setVisible(isQuestion);
    m_onOk2->setTitle(box.yes);
    m_onOk2->setVisible(!isQuestion);
    if (m_asks) every("question", 0.25f, [this](float) { refresh(); });
}

bool ZR_MessageBox2::refresh()
{
    // A plain message is compared with itself, so only a question can change here. If its price
    // changes at 10.0 s, a yes counts only once sight::reaction has passed since then.
    const std::string now = m_asks ? m_asks() : text_message->text();
    if (now == text_message->text()) return scheduler::realTime() - m_changedAt >= sight::reaction;
    // Nothing is left to ask: the box closes without either callback, and false keeps a pressed
    // yes from answering as well.
    if (now.empty()) return answer({}), false;
    text_message->setText(now);
    m_changedAt = scheduler::realTime();
    return false;
}

void ZR_MessageBox2::answer(const std::function<void()>& callback)
{
    // The callback or the removal may drop the last other reference, and showNextBox() is still to
    // come.
    const Ref<Node> self(this);
    isAnswered = true;
    if (callback) callback(); // may open another box, which takes this one away
    removeFromParent();
    showNextBox();
}

static double turnedUntil = -1; // a wheel that takes over from another one is there at once

ZR_MessageBox3::ZR_MessageBox3()
{
    bind("wheel", m_wheel);
    open("ccbfiles/gui_warning_wait.ccbi");
    play("Default Timeline");
    // If a full wheel left at 5.00 s, one built at 5.05 s skips the wait; one built at 5.20 s
    // stays unseen for 0.3 s and is full after 0.5 s.
    if (scheduler::realTime() > turnedUntil + 0.1) {
        m_wheel->setOpacity(0);
        m_wheel->run(wait(0.3f) + fadeTo(0.2f, 255));
    }
}

void ZR_MessageBox3::onExit()
{
    // A wheel that left before it was fully visible doesn't count, so quick requests in a row
    // don't make one flash up.
    if (m_wheel && m_wheel->opacity() == 255) turnedUntil = scheduler::realTime();
    View::onExit();
}

ZR_MessageBox4::ZR_MessageBox4(std::string_view text)
{
    BIND(text_message, frame);
    open("ccbfiles/gui_warning_messagelite.ccbi");
    text_message->setText(text);
    arrange();
    endByTap(*frame, [this] { removeFromParent(); });
    play("Default Timeline", [this](bool) { run(removeSelf()); });
    run(wait(1) + call([this] { isRead = true; }));
}

void ZR_MessageBox4::stepAside(Point finger)
{
    constexpr float margin = 20;
    const Rect line = frame->worldBox();
    const bool isInTheWay = finger.y > line.y - margin && finger.y < line.top() + margin;
    if (isInTheWay) setPosition(0, finger.y + margin - line.y);
}

ZR_MessageBox5::ZR_MessageBox5(std::string_view title, std::string_view placeholder, std::string_view yes,
                               std::function<void(const std::string&)> then)
{
    BIND(m_title, m_onOk2);
    bind("Account", m_edit);
    click("onConfirmClicked2", [this, then = std::move(then)] {
        if (then) then(m_edit->text());
        removeFromParent();
    });
    click("onBackClicked", [this] { removeFromParent(); });
    open("ccbfiles/gui_warning_editbox.ccbi");
    m_title->setText(title);
    m_onOk2->setTitle(yes);
    m_edit->setPlaceholder(placeholder);
    // Left to an action, since the box has no parent yet while its constructor runs.
    run(call([this] { m_edit->openKeyboard(); }));
}
