#pragma once

#include "battle/data/Battle.h"
#include "core/text/Text.h"
#include "player/data/ZR_RoleData.h"
#include "ui/ZR_LayerWindow.h"

// The end of a fight: the sign falls onto the darkened field, and below it stands what the fight has brought. Each mode
// has its own layout, and says what stands in it:
//     figure("text_coin", mining.coin);
//     click("onCloseClick", [this] { leave(); });
//     present("ccbfiles/gui_result_mining.ccbi");
class ZR_LayerResult : public ZR_LayerWindow
{
public:
    explicit ZR_LayerResult(const Battle& battle) : m_isWon(battle.isVictory()), m_again(battle.again) {}

protected:
    using Written = std::string (*)(long long number);
    void figure(std::string_view member, int64_t value, std::string_view sign = "+",
                Written written = formatBigNumber); // counts up
    void text(std::string_view member, std::string words);
    void show(std::string_view member, bool isShown);
    void spoils(const std::vector<RewardTempleteValue>& things); // the first five
    void comfort(bool isShown);                                  // after a defeat: where he can grow stronger
    void compare(std::string_view button, uint32_t lord, uint16_t server = 0);
    void present(std::string_view layout, bool hasSign = true);
    void countUp(float delay);
    virtual void onTold() {} // the sign has fallen

    void again() const;
    void leave(kSceneTipLayerType next = NoTip); // back to where the fight began, and on from there

    const bool m_isWon;

private:
    template <class T>
    void put(std::string_view member, std::function<void(T&)> set);

    struct Figure {
        Ref<Label> label;
        int64_t value;
        std::string sign;
        Written written;
    };
    const std::function<void()> m_again;
    std::vector<std::function<void()>> m_fillings; // wait for the layout
    std::vector<Figure> m_figures;
    bool m_leaves = false;
};
