/*
 * Presses its way through the game, by chance but repeatably, and gathers faults as texts that the
 * tests report at their end. In each step it waits for doors, chooses one and presses it, then
 * looks at the screen, the requests, the log and the server's complaints for what has come of it.
 * Doors are remembered by name and not by node, because nodes go when a page is redrawn. Tries,
 * ways and places are kept under such names, and from them choose finds the shortest known way to
 * something new. enter brings him home before the server turns silent or tardy.
 */
#include "Player.h"
#include "tests/Questions.h"

#include "core/GameApplication.h"
#include "core/net/SocketHeartBit.h"
#include "engine/Director.h"
#include "engine/Log.h"
#include "player/home/ZR_SceneMain.h"

#include <cxxabi.h>

#include <algorithm>
#include <cstdlib>
#include <map>
#include <mutex>
#include <random>
#include <set>
#include <typeinfo>

using localserver::Misbehaviour;

namespace {

using Doors = std::map<std::string, Node*>; // what can be pressed now, by window and title

std::string className(const Node& node)
{
    int status = 0;
    // The demangled name comes from malloc, so it has to be freed here; where there is none,
    // freeing null does nothing.
    char* name = abi::__cxa_demangle(typeid(node).name(), nullptr, nullptr, &status);
    std::string text = name ? name : "?";
    std::free(name);
    // Keeps what follows the last colon, so "a::B" gives "B". Without a colon rfind gives npos,
    // and npos + 1 is 0, which keeps the whole name.
    return text.substr(text.rfind(':') + 1);
}

// Makes "12级" and "13级" the same, so that a door keeps its name when a number on it changes.
std::string withoutNumbers(std::string text)
{
    std::erase_if(text, [](char letter) { return (letter >= '0' && letter <= '9') || letter == '\n'; });
    return text;
}

// The first label from the top that says more than numbers, or nothing. Labels of digits alone are
// passed over, as they would name nothing.
std::string firstText(Node& node)
{
    const auto* label = dynamic_cast<Label*>(&node);
    if (label && !withoutNumbers(label->text()).empty()) return withoutNumbers(label->text());
    for (const auto& child : node.children())
        if (auto text = firstText(*child); !text.empty()) return text;
    return {};
}

// All that can be seen, but for what changes by itself.
void describe(Node& node, std::string& all)
{
    if (!node.visible()) return;
    if (const auto* label = dynamic_cast<Label*>(&node)) {
        // A text with a colon is taken for a clock and left out, or each second would look like an
        // effect of the press.
        if (label->text().find(':') == std::string::npos) all += label->text();
    } else if (const auto* scroll = dynamic_cast<ScrollView*>(&node)) {
        all += std::to_string(int(scroll->offset().x)) + "," + std::to_string(int(scroll->offset().y));
    } else if (const auto* button = dynamic_cast<Button*>(&node)) {
        all += button->selected() ? "+" : "-";
    } else {
        all += pictureOf(&node);
    }
    // Marks every visible node, even one that adds no text, so that a node which comes or goes
    // changes the result too.
    all += '|';
    for (const auto& child : node.children()) describe(*child, all);
}

std::string screen()
{
    std::string all;
    describe(*director::runningScene(), all);
    return all;
}

}

// Somebody who presses everything that he comes across, where he hasn't pressed before. With WALK=5000 he goes on for so
// many steps, and tells all that he does.
class Walk : public PlayerTest
{
protected:
    Walk()
    {
        // Errors may be logged from other threads, hence the lock. The listener holds this object,
        // so the destructor has to take it away.
        listenToLog([this](LogLevel level, std::string_view line) {
            const std::lock_guard lock(m_mutex);
            if (level == LogLevel::Error) m_log.emplace_back(line);
        });
    }
    ~Walk() override { listenToLog({}); }

    // Login and the way home need their answers, so apart from a server that is far, which it is
    // from the beginning, misbehaviour waits until he is there.
    void enter(const std::string& world)
    {
        moveAway(m_server == Misbehaviour::Far ? Misbehaviour::Far : Misbehaviour::None);
        logIn(world);
        comeHome();
        pass(1);
        moveAway(m_server);
    }

    void walk(const std::string& world, int steps, Misbehaviour how = Misbehaviour::None)
    {
        m_server = how;
        showLogin();
        enter(world);
        // A new login costs a step as well, so the walk comes to an end even if he is thrown out
        // again and again.
        for (; steps > 0; --steps) {
            Doors doors = waitForDoors();
            if (doors.empty()) {
                complain("there is no way on from " + m_place + " after " + m_last);
                backToLogin();
                enter(world);
                continue;
            }
            if (isShown("进入游戏")) { // he has logged out
                pass(1);
                enter(world);
                continue;
            }
            press(choose(doors), doors);
            // Lists are moved every third step, which brings rows into reach that would otherwise
            // stay hidden.
            if (steps % 3 == 0) scroll(*director::runningScene());
        }
        // Judged at the end, since a button may do nothing on one page and something on another.
        // One that was tried once gets no blame.
        for (const auto& [door, tries] : m_tries)
            if (!m_alive.contains(door) && tries > 1 && !leadsOut(door))
                complain("nothing happens: " + door + " ×" + std::to_string(tries));
    }

    std::set<std::string> faults;

private:
    // To the platform's own page.
    static bool leadsOut(const std::string& door) { return door.find("¥") != std::string::npos; }

    void complain(const std::string& fault)
    {
        if (faults.insert(fault).second && std::getenv("WALK")) fprintf(stderr, "%s\n", fault.c_str());
    }

    // Counts what would really receive a tap in its middle, so what lies under another window is
    // no door. Of several with the same name the first one found stays.
    void findDoors(Node& node, Doors& doors)
    {
        if (!node.visible()) return;
        if (isPressed(node) && touches::reach(node, middleOf(node))) doors.emplace(nameOf(node), &node);
        for (const auto& child : node.children()) findDoors(*child, doors);
    }

    // By its window or row, and what that and it say. Of rows that differ by their names alone, some are enough.
    std::string nameOf(Node& node)
    {
        auto* window = above<View>(&node);
        const auto* button = dynamic_cast<Button*>(&node);
        const std::string kind = (window ? className(*window) : "") + " " + (button ? firstText(node) : "") +
                                 " " + (button ? pictureOf(button->look(Button::Normal)) : "");
        const std::string row = window && above<List>(&node) ? firstText(*window) : "";
        // The first eight rows of a kind get doors of their own, and those after them share one
        // without a row. So a list of a hundred generals yields nine doors, not a hundred.
        auto& rows = m_rows[kind];
        if (rows.size() < 8) rows.insert(row);
        return kind + (!row.empty() && rows.contains(row) ? " at " + row : "");
    }

    Doors waitForDoors()
    {
        Doors doors;
        // Looks at once and then up to 399 times more, 0.3 seconds apart, which makes about two
        // minutes of game time before he is held to be stuck.
        for (int i = 0; i < 400 && doors.empty(); ++i) {
            if (i) pass(0.3f);
            if (touches::enabled()) findDoors(*director::runningScene(), doors);
        }
        m_place.clear();
        std::set<std::string> windows;
        // A door's name begins with its window's class, up to the first space. The place is made
        // of those classes, sorted and each named once, so the same windows always give the same
        // place.
        for (const auto& [name, node] : doors) windows.insert(name.substr(0, name.find(' ')));
        for (const auto& name : windows) m_place += name + " ";
        auto& known = m_places[m_place];
        for (const auto& [name, node] : doors) known.insert(name);
        return doors;
    }

    bool isNew(const std::string& door) { return !m_tries.contains(door); }

    // The way out comes last, and from where nothing is new the known way leads to what is.
    std::string choose(const Doors& doors)
    {
        const auto leaves = [](const std::string& door) {
            for (const char* word :
                 {"close", "back", "返回", "取消", "关闭", "注销", "切换", "ZR_SceneMain", "return"})
                if (door.find(word) != std::string::npos) return true;
            return false;
        };
        for (const bool leaving : {false, true})
            for (const auto& [door, node] : doors)
                if (isNew(door) && leaves(door) == leaving) return door;

        if (m_random() % 3 == 0) // the same window may lead elsewhere another time
            return std::next(doors.begin(), long(m_random() % doors.size()))->first;
        // A search in breadth: for each place reached, first keeps the door to press here, not the
        // last one on the way. If x leads from here to B, and y from B to C, both B and C are kept
        // with x. The start is entered too, so that no way leads back through it.
        std::map<std::string, std::string> first{{m_place, ""}};
        std::vector<std::string> places{m_place};
        for (size_t i = 0; i < places.size(); ++i)
            for (const auto& [door, to] : m_ways[places[i]]) {
                const auto way = i ? first[places[i]] : door;
                // A way is dropped if its first door isn't here now, if that door has been pressed
                // more than 60 times, or if the place is known already by a way no longer than
                // this one.
                if (!doors.contains(way) || m_tries[way] > 60 || !first.emplace(to, way).second) continue;
                if (std::ranges::any_of(m_places[to], [&](auto& known) { return isNew(known); })) return way;
                places.push_back(to);
            }
        return std::ranges::min_element(doors, {}, [&](auto& door) { return m_tries[door.first]; })->first;
    }

    void scroll(Node& node)
    {
        if (auto* view = dynamic_cast<ScrollView*>(&node); view && view->visible()) {
            const Point from = view->lowestOffset(), to = view->highestOffset();
            // One of five stops: the beginning, a quarter, the half, three quarters or the end.
            const float part = float(m_random() % 5) / 4;
            view->setOffset({from.x + part * (to.x - from.x), from.y + part * (to.y - from.y)});
        }
        // Goes over a copy, because a view that is moved may change its children.
        for (const auto& child : std::vector(node.children())) scroll(*child);
    }

    bool hasEffect(Node& node)
    {
        const auto* button = dynamic_cast<Button*>(&node);
        if (button && button->selected()) return true; // the tab that is open
        // What was asked and shown before is noted first, and the middle as well, since the node
        // may be gone after the press.
        const auto asked = server.requests();
        const std::string before = screen();
        const Point where = middleOf(node);
        touches::began(0, where);
        touches::ended(0, where);
        keyboard::close();
        // One short frame shows whether touches were shut off for a while, which would be over
        // again after the longer wait.
        director::frame(0.02f);
        const bool isBusy = !touches::enabled();
        pass(0.4f);
        // From a server that is far an answer may take longer than this, so there every press
        // passes.
        return isFar() || isBusy || server.requests() != asked || screen() != before;
    }

    // Who presses again for want of an answer pays once. Else the game may well tell the same twice.
    void countDeeds(const std::string& door)
    {
        const auto changes = server.changes();
        // One more than before the press is the deed itself; two more mean that it was done twice.
        // With 1 before, 2 are right and 3 are a fault. Questions that only look may be repeated
        // freely. The text begins with the question's number, which stoi reads.
        for (const auto& asked : std::set(changes.begin(), changes.end()))
            if (isForgetful() && changes.count(asked) > m_changes.count(asked) + 1 &&
                !m_questions[std::stoi(asked)].onlyLooks)
                complain("twice: " + asked + " after " + door);
        m_changes = changes;
    }

    void press(const std::string& door, const Doors& doors)
    {
        // The place has to be kept now, because waitForDoors writes the new one over it.
        const std::string from = m_place, before = screen();
        const auto complaints = server.complaints().size();
        ++m_tries[door];
        m_last = door;
        if (std::getenv("WALK")) fprintf(stderr, "    %s\n", door.c_str());
        const bool isButton = dynamic_cast<Button*>(doors.at(door));
        // Only a button that hasn't shown any effect so far gets a second trial. The doors are
        // searched anew for it, because its node may have been replaced in the four seconds, and
        // if it is gone, that is an effect as well.
        if (!hasEffect(*doors.at(door)) && isButton && !m_alive.contains(door)) {
            pass(4); // the same toast may have been there already
            Doors now;
            findDoors(*director::runningScene(), now);
            if (!now.contains(door) || hasEffect(*now.at(door))) m_alive.insert(door);
        } else {
            m_alive.insert(door);
        }

        if (isShown("尚未开放") && before.find("尚未开放") == std::string::npos) complain("closed: " + door);
        const auto heard = server.complaints();
        for (size_t i = complaints; i < heard.size(); ++i) complain("server: " + heard[i] + " after " + door);
        {
            // The lock has to end before waitForDoors runs the game again: an error logged there
            // would wait for the same mutex, which can't be taken twice.
            const std::lock_guard lock(m_mutex);
            for (const auto& line : std::exchange(m_log, {})) complain("log: " + line + " after " + door);
        }
        waitForDoors();
        // Comes after the wait, so that what the game asks again by itself has been counted.
        countDeeds(door);
        m_ways[from][door] = m_place;
    }

    Misbehaviour m_server = Misbehaviour::None;
    std::map<int, ClientsQuestion> m_questions = clientsQuestions();
    std::multiset<std::string> m_changes; // before the last press
    std::string m_place, m_last;
    // The seed is fixed, so the choices by chance repeat from run to run.
    std::mt19937 m_random{7};
    std::map<std::string, std::set<std::string>> m_rows;
    std::map<std::string, int> m_tries;
    std::set<std::string> m_alive;
    std::map<std::string, std::set<std::string>> m_places;
    std::map<std::string, std::map<std::string, std::string>> m_ways;
    std::mutex m_mutex;
    std::vector<std::string> m_log;
};

static int steps()
{
    const char* wished = std::getenv("WALK");
    // Text that is no number gives 0, and then he takes no step at all.
    return wished ? std::atoi(wished) : 500;
}

TEST_F(Walk, OfALordWhoHasEverything)
{
    walk("赤壁之战", steps());
    for (const auto& fault : faults) ADD_FAILURE() << fault;
}

TEST_F(Walk, WithAServerThatIsFarAway)
{
    walk("赤壁之战", steps(), Misbehaviour::Far);
    for (const auto& fault : faults) ADD_FAILURE() << fault;
}

TEST_F(Walk, WithAServerThatIsSilentOnce)
{
    walk("赤壁之战", steps() / 2, Misbehaviour::Silent);
    for (const auto& fault : faults) ADD_FAILURE() << fault;
}

TEST_F(Walk, WithAServerThatAnswersWhenNobodyWaits)
{
    walk("赤壁之战", steps() / 2, Misbehaviour::Tardy);
    for (const auto& fault : faults) ADD_FAILURE() << fault;
}

TEST_F(Walk, OfABeginner)
{
    walk("官渡之战", steps());
    for (const auto& fault : faults) ADD_FAILURE() << fault;
}
