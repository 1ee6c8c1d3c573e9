#pragma once

#include "engine/layout/Layout.h"

#include <array>

// Members that the file calls alike: BIND(m_pName, m_pLevel);
#define BIND(...) bindNamed(#__VA_ARGS__, __VA_ARGS__)

// A node that shows a layout file. Its constructor is its table of contents: it binds what the file names, says what
// each button does, and opens the file.
//     BIND(m_pNodeList, m_pCount);
//     click("onCloseClick", [this] { popLayer(); });
//     open("ccbfiles/gui_chat_prohibitchat.ccbi");
// One whose file is a Screen comes and goes softly, unless the file says soft="no".
class View : public Node, private layout::Owner
{
public:
    // Plays a timeline of the file. `then(true)` comes when it has ended, also where the file has none of that name;
    // `then(false)` when another one starts before or the view leaves the stage.
    void play(std::string_view timeline, std::function<void(bool finished)> then = {});

    virtual bool isPlaying() const; // one that comes to an end

    const std::string& file() const { return m_name; } // the first that it has opened
    // Its constructor has ended, and with it the locals that it has bound: they are found by the files that it opens, and
    // by none that is opened later.
    void built();

    // Members and handlers that no file had so far.
    std::vector<std::string> missing() const;

    void onEnter() override;
    void onExiting() override;
    void onExit() override;

protected:
    // A file may be newer than the program, or lost: for a member that it lacks there is one that nobody sees, and the
    // constructor can go on.
    template <class T>
    void bind(std::string_view name, Ref<T>& member)
    {
        m_members.push_back({std::string(name), false, [&member](Node* node) {
                                 const Ref<T> found(dynamic_cast<T*>(node));
                                 member = found ? found : make<T>();
                                 return found.get() != nullptr;
                             }});
    }
    // "icon" stands for "icon1", "icon2" and so on.
    template <class T, size_t count>
    void bind(std::string_view name, std::array<Ref<T>, count>& members)
    {
        for (size_t i = 0; i < count; ++i) bind(std::string(name) + std::to_string(i + 1), members[i]);
    }
    // See BIND: the names as they are written there.
    template <class... Members>
    void bindNamed(std::string_view names, Members&... members)
    {
        const auto next = [&names] {
            names.remove_prefix(names.find_first_not_of(", "));
            const auto name = names.substr(0, names.find(','));
            names.remove_prefix(name.size());
            return name;
        };
        (bind(next(), members), ...);
    }
    void click(std::string_view name, std::function<void(Button&)> handler);
    void click(std::string_view name, std::function<void()> handler);

    // Adds what the file says, to the view or to a part of it. The first file's size and timelines become the view's
    // own. For a file that can't be read it returns null, and the view counts as failed.
    Node* open(std::string_view file, Node* into = nullptr);
    // Finds new places for the first file's nodes. That comes by itself before they are drawn, when a text or a picture
    // has got another size, or something is hidden, which takes no room. Who asks for a size or a place in the same call
    // says it first. A row may be given more height than its file says.
    void arrange(float height = 0);

private:
    struct Member {
        std::string name;
        bool found;
        std::function<bool(Node*)> set;
    };
    struct Handler {
        std::string name;
        bool found;
        Button::Clicked function;
    };
    void changeScreen();
    void assignMember(std::string_view name, Node& node) override;
    Button::Clicked resolveSelector(std::string_view name) override;

    std::vector<Member> m_members;
    std::vector<Handler> m_handlers;
    std::string m_name, m_opening;
    layout::Reading m_file; // the first
};
