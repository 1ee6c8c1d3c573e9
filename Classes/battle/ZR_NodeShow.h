#pragma once

#include "battle/data/game_action_manager_quillmore.h"

#include "engine/nodes/View.h"

// A fighter on the field: his card, what is left of his life and his rage, and the marks of rage, stun and death.
class ZR_NodeShow : public View
{
public:
    explicit ZR_NodeShow(const p_fighter& fighter);

    const Fighter& fighter() const { return m_fighter; }
    int slot() const { return slotOf(m_fighter.position); }
    void enter();
    // A line of the record comes true for him.
    void suffer(const p_action& action);
    void fall();
    void rise();
    // Stands as he should at the end of the fight, whatever has been shown.
    void settle();
    void cheer(); // the fight is won
    void setDetailShow(bool shown) { m_moreinfo->setVisible(shown); }
    Point damagePoint(bool isLong); // where the next number leaps off him, in the parent's points

private:
    void showState();
    void mark(Ref<Node>& mark, bool isOn, std::string_view file, int z);

    Fighter m_fighter;
    bool m_isThere = false, m_hasFallen = false;
    int m_numbers = 0; // that are leaping off him
    Ref<Sprite> m_pSpriteFace, m_pCamp, m_pCard, m_pElite;
    Ref<ProgressBar> m_blood, m_lost; // what a blow has taken stays to be seen for a moment
    Ref<Label> m_gername;
    Ref<Node> m_damage, m_moreinfo;
    std::array<Ref<Node>, 4> m_sp;
    Ref<Node> m_reel, m_angry, m_remains;
};

// A number that leaps off a fighter: red for what he loses, green for what he gains, yellow for a critical hit.
class ZR_NodeDamage : public View
{
public:
    ZR_NodeDamage(int value, bool isCritical, bool isBoss);

private:
    Ref<Node> m_number;
};

// The banner with which a general announces his own skill.
class ZR_LayerEfcSkill : public View
{
public:
    ZR_LayerEfcSkill(uint16_t general, std::string_view file);

private:
    std::array<Ref<Sprite>, 4> m_pSpriteRole;
    Ref<Label> m_pSkillName;
};
