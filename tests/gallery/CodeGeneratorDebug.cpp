/*
 * Writes the start of a window class for a layout. Reading the layout reports names and clicks to
 * a resolver, which gathers them as ready lines of C++, and these are then put into one template
 * that holds the header and the source in turn.
 */
#include "CodeGeneratorDebug.h"

#include "engine/layout/Layout.h"
#include "engine/nodes/EditBox.h"
#include "engine/nodes/List.h"
#include "engine/nodes/Particles.h"
#include "engine/nodes/Sprite.h"

#include <fmt/format.h>

#include <set>

namespace {

template <class T>
bool is(Node& node)
{
    return dynamic_cast<T*>(&node);
}

// The most that a member can be bound as.
const char* typeOf(Node& node)
{
    // The first match wins, so a derived class has to be asked before its base.
    if (is<EditBox>(node)) return "EditBox";
    if (is<Button>(node)) return "Button";
    if (is<List>(node)) return "List";
    if (is<ScrollView>(node)) return "ScrollView";
    if (is<Label>(node)) return "Label";
    if (is<Particles>(node)) return "Particles";
    if (is<Sprite>(node)) return "Sprite";
    return "Node";
}

// Writes down what a file asks its owner.
class UiWindowResolver : public layout::Owner
{
public:
    void assignMember(std::string_view name, Node& node) override
    {
        const std::string type = typeOf(node);
        constexpr std::string_view unknown[] = {"EditBox", "List", "Particles", "ScrollView"}; // to a window
        // A set, so two lists in a layout ask for their header once.
        if (std::ranges::count(unknown, type)) includes.insert("#include \"engine/nodes/" + type + ".h\"\n");
        members += fmt::format("    Ref<{}> {};\n", type, name);
        bindings.emplace_back(name);
    }
    Button::Clicked resolveSelector(std::string_view name) override
    {
        handlers += fmt::format("    click(\"{}\", [this] {{}});\n", name);
        // The layout gets a handler that does nothing; only the name matters here.
        return [](Button&) {};
    }

    std::set<std::string> includes;
    std::vector<std::string> bindings;
    std::string members, handlers;
};

}

std::string CodeGeneratorDebug::windowClass(const std::string& className, const std::string& layoutFile)
{
    UiWindowResolver names;
    // An empty result tells the caller that the layout couldn't be read.
    if (!layout::read("ccbfiles/" + layoutFile, &names).root) return {};
    std::string includes = fmt::format("{}", fmt::join(names.includes, ""));
    if (!includes.empty()) includes += '\n';
    std::string bindings = fmt::format("{}", fmt::join(names.bindings, ", "));
    if (!bindings.empty()) bindings = "    BIND(" + bindings + ");\n";
    // Bindings and clicks are printed ahead of open(), so they are set when the layout is opened.
    // Doubled braces come out as single ones.
    return fmt::format(R"(#pragma once

#include "ui/ZR_LayerWindow.h"

{5}class {0} : public ZR_LayerWindow
{{
public:
    {0}();

    void onResetWnd() override;

private:
{1}}};

#include "{0}.h"

{0}::{0}()
{{
{2}{3}    open("ccbfiles/{4}");
}}

void {0}::onResetWnd() {{}}
)",
                       className, names.members, bindings, names.handlers, layoutFile, includes);
}
