#include "Presses.h"

#include "Showing.h"
#include "Workers.h"

#include "core/net/SocketClient.h"
#include "engine/Director.h"
#include "player/data/ZR_RoleData.h"
#include "tests/Screen.h"
#include "ui/message/ZR_MessageBox.h"

#include <fmt/format.h>

#include <algorithm>
#include <atomic>
#include <set>
#include <sstream>
#include <sys/wait.h>
#include <typeinfo>
#include <unistd.h>

using localserver::Misbehaviour;

namespace {

constexpr size_t maxButtons = 1 << 16;
auto* const pressed = shared<std::atomic<size_t>>(maxButtons);

// What comes of some presses: what was asked, word by word, and what the button said at the last one.
struct Outcome {
    std::vector<std::string> asked;
    std::string seen;
    int64_t gold = 0;
    bool crashed = false;

    auto times(const std::string& question) const { return std::ranges::count(asked, question); }
    bool asksMoreThan(const Outcome& other) const
    {
        return std::ranges::any_of(asked, [&](auto& each) { return times(each) > other.times(each); });
    }
};

// The same button stands in many windows: whichever process meets it first presses it. What is pressed is noted where
// all of them see it.
bool isNew(const std::string& button)
{
    const size_t hash = std::hash<std::string>()(button) | 1;
    for (size_t i = hash % maxButtons;; i = (i + 1) % maxButtons) {
        size_t known = 0;
        if (pressed[i].compare_exchange_strong(known, hash)) return true;
        if (known == hash) return false;
    }
}

// Happens in a copy of this process: here everything stays as it is.
Outcome tryOut(const std::function<Outcome()>& presses)
{
    int ends[2];
    if (pipe(ends) != 0) return {};
    fflush(nullptr);
    const pid_t copy = fork();
    if (copy == 0) {
        alarm(60); // one that doesn't come back has crashed, too
        const Outcome outcome = presses();
        std::string text = std::to_string(outcome.gold) + '\n' + outcome.seen + '\n';
        for (const auto& question : outcome.asked) text += question + '\n';
        [[maybe_unused]] const ssize_t written = write(ends[1], text.data(), text.size());
        _exit(0);
    }
    close(ends[1]);
    std::string text;
    char part[4096];
    for (ssize_t size; (size = read(ends[0], part, sizeof part)) > 0;) text.append(part, size_t(size));
    close(ends[0]);
    int status = 0;
    waitpid(copy, &status, 0);

    Outcome outcome;
    outcome.crashed = status != 0;
    std::istringstream lines(text);
    std::string line;
    if (std::getline(lines, line)) outcome.gold = std::strtoll(line.c_str(), nullptr, 10);
    std::getline(lines, outcome.seen);
    while (std::getline(lines, line)) outcome.asked.push_back(line);
    return outcome;
}

std::string words(const Node& node)
{
    if (!node.visible()) return "";
    const auto* label = dynamic_cast<const Label*>(&node);
    std::string all =
        label && label->text().find(':') == std::string::npos ? label->text() : ""; // clocks go on
    for (const auto& child : node.children()) all += words(*child);
    std::ranges::replace(all, '\n', ' ');
    return all;
}

void findButtons(Node& node, std::vector<Node*>& found)
{
    if (!node.visible()) return;
    if (isPressed(node) && touches::reach(node, middleOf(node))) found.push_back(&node);
    for (const auto& child : node.children()) findButtons(*child, found);
}

std::string nameOf(const Node& node)
{
    const auto* button = dynamic_cast<const Button*>(&node);
    const std::string text = button ? button->title()->text() : words(node);
    return text.empty() && button ? pictureOf(button->look(Button::Normal)) : text;
}

// The question that the game asks before it does what was pressed.
Node* yesButton()
{
    for (const auto& child : director::runningScene()->children())
        if (dynamic_cast<ZR_MessageBox2*>(child.get())) {
            std::vector<Node*> buttons;
            findButtons(*child, buttons);
            return buttons.empty() ? nullptr : buttons.back(); // no stands before it
        }
    return nullptr;
}

class Player
{
public:
    Player(Showing& showing, Node& button)
        : m_showing(showing), m_button(&button), m_place(middleOf(button)),
          m_before(showing.server().requests().size())
    {}

    // At once: of what a question asks, too.
    Outcome twice()
    {
        tap(m_place);
        if (Node* yes = yesButton()) {
            const Point place = middleOf(*yes);
            tap(place);
            tap(place);
        } else {
            tap(m_place);
        }
        return waitAndSee();
    }
    Outcome once()
    {
        press();
        return waitAndSee();
    }
    // The server answers at once.
    Outcome nearby()
    {
        m_showing.hearAll(); // who leaves says so only if he is connected
        press();
        m_showing.hearAll();
        m_showing.pass(1.7f);
        m_showing.hearAll();
        return {asked(), "", 0};
    }
    // As soon as an answer has come.
    Outcome againHastily()
    {
        press();
        m_showing.pass(1.4f);
        return again();
    }
    // Without looking at what the first press has brought.
    template <int hundredths>
    Outcome twiceInOnePlace()
    {
        m_showing.hearAll();
        for (int i = 0; i < 2; ++i) {
            touches::began(0, m_place);
            touches::ended(0, m_place);
            m_showing.hearAll();
            m_showing.pass(hundredths / 100.f);
        }
        waitAndSee();
        m_showing.hearAll();
        return {asked(), "", 0};
    }
    // The button itself alone, as when it is switched on and off, and all that comes of it, however late.
    Outcome twiceOnTheButton()
    {
        m_showing.hearAll();
        for (int i = 0; i < 2 && canPress(); ++i) {
            tap(m_place);
            m_showing.hearAll();
            waitAndSee();
            m_showing.pass(3);
            m_showing.hearAll();
        }
        return {sent(), "", 0};
    }
    // When all is quiet again.
    Outcome againCalmly()
    {
        press();
        waitAndSee();
        return again();
    }

private:
    Outcome again()
    {
        for (int i = 0; i < 10 && !canPress(); ++i) m_showing.pass(0.1f);
        m_seen = m_button ? words(*m_button->parent()) : "";
        if (canPress()) press();
        Outcome outcome = waitAndSee();
        outcome.seen = m_seen;
        return outcome;
    }
    void tap(Point place)
    {
        touches::began(0, place);
        touches::ended(0, place);
        m_showing.pass(0.1f);
    }
    void press()
    {
        tap(m_place);
        Node* yes = yesButton();
        if (!yes) return;
        m_seen += words(*above<ZR_MessageBox2>(yes));
        tap(middleOf(*yes));
    }
    bool canPress() const
    {
        return m_button && m_button->onStage() && touches::enabled() &&
               touches::reach(*m_button.get(), m_place);
    }
    std::vector<std::string> sent() const
    {
        const auto all = m_showing.server().requests();
        return {all.begin() + long(std::min(m_before, all.size())), all.end()};
    }
    // What only asks for news may be asked again and again.
    std::vector<std::string> asked() const
    {
        const auto changes = m_showing.server().changes();
        auto asked = sent();
        std::erase_if(asked, [&](auto& question) { return !changes.contains(question); });
        return asked;
    }
    Outcome waitAndSee()
    {
        const auto count = [this] { return m_showing.server().requests().size(); };
        size_t before = count();
        for (float quiet = 0; quiet < 1.7f; quiet += 0.1f) {
            m_showing.pass(0.1f);
            if (std::exchange(before, count()) != count()) quiet = 0;
        }
        return {asked(), "", ZR_RoleData::getInstance()->allGold()};
    }

    Showing& m_showing;
    Weak<Node> m_button;
    const Point m_place;
    const size_t m_before;
    std::string m_seen; // beside what he has pressed last
};

}

// What the player pays with the second press stands where he presses only when all is quiet again.
static bool isToldLate(int64_t price, const Outcome& hastily, const Outcome& calmly)
{
    const std::string number = std::to_string(price);
    return price > 0 && hastily.seen.find(number) == std::string::npos &&
           calmly.seen.find(number) != std::string::npos;
}

using Play = std::function<Outcome(Outcome (Player::*how)(), Misbehaviour server)>;

// What goes out, or is paid, once too often.
static std::vector<std::string> findDoubles(const Play& play)
{
    const auto slowly = [&](auto how) { return play(how, Misbehaviour::Slow); };
    const Outcome once = slowly(&Player::once), twice = slowly(&Player::twice),
                  hastily = slowly(&Player::againHastily), calmly = slowly(&Player::againCalmly);
    if (twice.crashed || hastily.crashed || calmly.crashed) return {"crashes when it is pressed twice"};
    std::vector<std::string> faults;
    for (const auto& question : std::set(once.asked.begin(), once.asked.end())) {
        if (twice.times(question) > once.times(question))
            faults.push_back("pressed twice at once sends twice: " + question);
        if (hastily.times(question) > calmly.times(question))
            faults.push_back("pressed again just after the answer sends once more: " + question);
    }
    const int64_t price = once.gold - hastily.gold;
    if (isToldLate(price, hastily, calmly))
        faults.push_back(
            fmt::format("pressed again just after the answer costs {} gold, which it doesn't say yet: {}",
                        price, fmt::join(once.asked, ", ")));
    return faults;
}

// He means one press, and his finger touches the glass twice: what goes out that this button doesn't send?
static std::vector<std::string> findHasty(const Play& play)
{
    const auto number = [](const std::string& question) { return question.substr(0, question.find(' ')); };
    std::vector<std::string> faults, own;
    for (const auto how : {&Player::twiceInOnePlace<15>, &Player::twiceInOnePlace<40>})
        for (const auto& question : play(how, Misbehaviour::None).asked) {
            if (own.empty()) own = play(&Player::twiceOnTheButton, Misbehaviour::None).asked;
            if (!std::ranges::count(own, number(question), number))
                faults.push_back("pressed again in its place sends: " + question);
        }
    return faults;
}

static std::vector<std::string> findFaults(const Play& play, bool closes)
{
    const Outcome once = play(&Player::nearby, Misbehaviour::None);
    if (once.crashed) return {"crashes when it is pressed"};
    const auto hasty =
        closes ? std::vector<std::string>() : findHasty(play); // two windows may go: that costs nothing
    if (!hasty.empty()) return hasty;
    if (once.asked.empty()) return {};
    if (play(&Player::once, Misbehaviour::Nonsense).crashed)
        return {"crashes when nonsense answers " + once.asked.front()};
    const auto isHarmless = [&](auto how) {
        const Outcome again = play(how, Misbehaviour::Slow);
        return !again.crashed && !again.asksMoreThan(once);
    };
    if (isHarmless(&Player::twice) && isHarmless(&Player::againHastily)) return {};
    // On a busy machine an answer may be later than it should: a fault is there the second time, too.
    return findDoubles(play).empty() ? std::vector<std::string>() : findDoubles(play);
}

std::vector<std::string> pressTwice(Showing& showing)
{
    std::vector<Node*> buttons;
    findButtons(*director::runningScene(), buttons);
    SocketClient::getInstance()->disconnect(); // each copy connects anew
    std::vector<std::string> faults;
    for (Node* button : buttons) {
        const std::string name = nameOf(*button);
        const auto* view = above<View>(button);
        if (!isNew((view ? typeid(*view).name() : "") + name)) continue;
        const auto play = [&](Outcome (Player::*how)(), Misbehaviour server) {
            const auto presses = [&] {
                if (server != Misbehaviour::None) showing.moveAway(server);
                Player player(showing, *button);
                return (player.*how)();
            };
            const Outcome outcome = tryOut(presses);
            return outcome.crashed ? tryOut(presses) : outcome; // a busy machine may have been too slow
        };
        for (const auto& fault : findFaults(play, name == "close.png"))
            faults.push_back(fmt::format("\"{}\" {}", name, fault));
    }
    return faults;
}
