#pragma once

// Parts of the game that open at a level of the lord; ZR_RoleData knows which.
enum class Feature {
    None, // open to everybody
    Adventure,
    Campaign,
    AdvancedCampaign,
    HardCampaign,
    RaidHub, // the way to Hulao
    HuLao,
    HuaRong,
    NanMan,
    ChangBan,
    ChallengeGod,
    Pvp,
    Plunder,
    King,
    Emperor,
    Ones,
    OnesSignUp,
    Mining,
    Aid,
    Guild,
    Chat,
    Tasks,
    Divining,
    Count
};

// A page of the game: one of the main scene's, and what of it. The numbers are fixed: texts and the server know them.
struct Page {
    int main;
    int sub = 0;
    Feature gate = Feature::None;
};

namespace page {
inline constexpr Page home{1}, generals{1, 2}, equipment{1, 3}, treasures{1, 4}, bag{1, 5}, handbook{1, 6},
    guild{1, 8, Feature::Guild};
inline constexpr Page bagGenerals{1, 51}, bagEquipment{1, 53}; // the bag, opened at these
inline constexpr Page campaign{2, 9, Feature::Campaign}, advancedCampaign{2, 15, Feature::AdvancedCampaign},
    hardCampaign{2, 16, Feature::HardCampaign}, adventure{2, 10, Feature::Adventure},
    huLao{2, 12, Feature::RaidHub}, huaRong{2, 13, Feature::HuaRong}, nanMan{2, 14, Feature::NanMan},
    challengeGod{2, 17, Feature::ChallengeGod}, changBan{2, 18, Feature::ChangBan},
    divining{2, 19, Feature::Divining};
inline constexpr Page ladder{3, 20, Feature::Pvp}, robbery{3, 21, Feature::Plunder},
    king{3, 22, Feature::King}, emperor{3, 23, Feature::Emperor}, ones{3, 24, Feature::Ones},
    mining{3, 25, Feature::Mining};
inline constexpr Page lineup{4, 26}, general{4, 27};
inline constexpr Page recruiting{5, 28}, ingots{5, 29}, points{5, 30}, charge{5, 31}, boxes{5, 32};
inline constexpr Page events{6}, coinExchange{6, 33}, monthCard{6, 34}, returning{6, 37};
inline constexpr Page settings{7}, friends{8, 9}, challenges{9}, mail{10}, friendChat{11}, achievements{12};
}

// Leads to a page, from wherever the player is; or says from which level on it is open. Whether a great contest is
// held, the server is asked first.
void goTo(Page page);
void showPage(Page page); // at once, as when it has said so

// The bar at the top with what the lord owns, for pages where he pays.
void showHeader(bool shown);
