#pragma once

#include "engine/Director.h"
#include "engine/Scheduler.h"
#include "engine/files/Files.h"
#include "engine/nodes/Button.h"
#include "engine/nodes/List.h"

#include <gtest/gtest.h>

// A scene without a window, whose clock is stepped and whose fingers are here.
class StageTest : public testing::Test
{
protected:
    StageTest()
    {
        scheduler::holdTime();
        files::addSearchPath("Resources/");
        director::setDesignSize({320, 568});
        director::runScene(scene);
        director::frame(0);
    }
    ~StageTest() override
    {
        touches::reset();
        director::close();
        scheduler::reset();
        files::clearSearchPaths();
    }

    static void pass(float seconds)
    {
        for (long frames = std::lround(seconds * 60); frames > 0; --frames) director::frame(1 / 60.f);
    }
    // A finger means what its owner has had time to see.
    static void look() { pass(0.4f); }
    static void tap(Point where)
    {
        look();
        touches::began(0, where);
        pass(0.1f);
        touches::ended(0, where);
        director::frame(1 / 60.f);
    }
    // Comes to rest before the finger lets go, or throws.
    static void drag(Point from, Point way, bool throws = false)
    {
        constexpr int steps = 10;
        touches::began(0, from);
        for (int i = 1; i <= steps; ++i) {
            touches::moved(0, from + way * (float(i) / steps));
            director::frame(1 / 60.f);
        }
        if (!throws) pass(0.2f);
        touches::ended(0, from + way);
    }

    // Everything that happens writes a word here.
    std::string log;
    auto logs(std::string word)
    {
        return [this, word = std::move(word)](auto&&...) { log += word + ' '; };
    }
    std::string heard() { return std::exchange(log, {}); }

    Ref<Button> addButton(Node& parent, Rect where, std::string name)
    {
        auto button = make<Button>();
        button->setSize({where.width, where.height});
        button->setPosition(where.x + where.width / 2, where.y + where.height / 2);
        button->onClick = logs(std::move(name));
        parent.add(button);
        return button;
    }

    Ref<Scene> scene = make<Scene>();
};
