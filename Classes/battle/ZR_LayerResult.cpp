/*
 * Collects what a result window is to show while its layout isn't open yet, then fills it in one
 * go. figure, text, show and spoils queue their fillings through put; present opens the layout,
 * runs the queue in order and starts the counting. So whatever is to stand in the window must be
 * queued before present: a later filling isn't run by it. If the layout fails to open, nothing is
 * filled or played.
 */
#include "battle/ZR_LayerResult.h"

#include "battle/widgets/Spoils.h"
#include "core/OCandCppHelper.h"
#include "items/widgets/Reward.h"
#include "team/data/ZR_TeamData.h"

#include "engine/nodes/Action.h"

template <class T>
void ZR_LayerResult::put(std::string_view member, std::function<void(T&)> set)
{
    // Shared on the heap, because the part is bound now but read when the filling runs, long after
    // this call has returned.
    const auto part = std::make_shared<Ref<T>>();
    bind(member, *part);
    m_fillings.push_back([part, set = std::move(set)] { set(**part); });
}

void ZR_LayerResult::figure(std::string_view member, int64_t value, std::string_view sign, Written written)
{
    put<Label>(member, [=, this, sign = std::string(sign)](Label& label) {
        label.setText(sign + written(value)); // as much room as it will need
        m_figures.push_back({&label, value, sign, written});
    });
}

void ZR_LayerResult::text(std::string_view member, std::string words)
{
    put<Label>(member, [words = std::move(words)](Label& label) { label.setText(words); });
}

void ZR_LayerResult::show(std::string_view member, bool isShown)
{
    put<Node>(member, [isShown](Node& node) { node.setVisible(isShown); });
}

void ZR_LayerResult::spoils(const std::vector<RewardTempleteValue>& things)
{
    // With three things, places 4 and 5 are hidden, and their items and names aren't even bound.
    for (size_t i = 0; i < 5; ++i) {
        const std::string number = std::to_string(i + 1);
        show("spoil" + number, i < things.size());
        if (i >= things.size()) continue;
        put<Node>("item" + number, [thing = things[i]](Node& place) { place.setContent(spoil(thing)); });
        put<Label>("name" + number, [thing = things[i]](Label& name) {
            const RewardLook look(thing);
            name.setText(look.name, look.color());
        });
    }
}

void ZR_LayerResult::comfort(bool isShown)
{
    show("fail", isShown);
    click("onGerEntranceClick", [this] { leave(GeneralsTip); });
    click("onEquiEntranceClick", [this] { leave(EquipmentTip); });
}

void ZR_LayerResult::compare(std::string_view button, uint32_t lord, uint16_t server)
{
    click(button, [lord, server] { ZR_TeamData::getInstance()->cs_ger_view_other(lord, server); });
}

void ZR_LayerResult::present(std::string_view layout, bool hasSign)
{
    if (!open(layout)) return;
    for (const auto& fill : m_fillings) fill();
    countUp(0.5f);
    if (!hasSign) return;
    play(m_isWon ? "win" : "lose", [this](bool finished) {
        if (finished) onTold();
    });
}

void ZR_LayerResult::countUp(float delay)
{
    for (const auto& [label, value, sign, written] : m_figures) {
        const auto set = [value, sign, written](Node& label, float part) {
            // Of 200, a quarter of the way shows 50. Fractions are cut off, so the full value
            // appears when part reaches 1.
            const auto now = int64_t(double(value) * part);
            static_cast<Label&>(label).setText(sign + written(now));
        };
        set(*label, 0);
        label->run(wait(delay) + tween(0.6f, 0, 1, set));
    }
}

void ZR_LayerResult::again() const
{
    if (m_again) m_again();
}

void ZR_LayerResult::leave(kSceneTipLayerType next)
{
    // A second press finds the flag set, and so can't pop another scene or change the goal.
    if (std::exchange(m_leaves, true)) return;
    ZR_RoleData::getInstance()->willShowLayer = next;
    OCandCppHelper::wnb_popscene();
}
