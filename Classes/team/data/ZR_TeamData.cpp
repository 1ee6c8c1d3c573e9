/*
 * Keeps the player's lineup in step with the server: requests go out, and answers or unasked
 * messages change slots and aides. Fighters and aides are held in arrays of different types, so
 * templates do the work for both. The server counts places from 1 and the arrays from 0; placeAt
 * translates and gives null for a number out of range. Generals are looked up by uid in
 * ZR_GerManager, whose list is sorted again after a lineup is read or changed. Answers can come
 * late, so whatever touches the screen asks questions::isTooLate first.
 */
#include "team/data/ZR_TeamData.h"

#include "generals/data/Messages.h"
#include "generals/data/ZR_DestinyManager.h"
#include "generals/data/ZR_GerManager.h"
#include "items/data/ItemManager.h"
#include "player/data/ZR_RoleData.h"
#include "team/data/Messages.h"
#include "team/data/OtherLineup.h"
#include "ui/message/ZR_Message.h"

#include "core/net/Questions.h"
#include "core/text/Text.h"

#include <algorithm>

ZR_TeamData::ZR_TeamData()
{
    ZR_GerManager::getInstance(); // hears of generals first
    on(message::generalsPage, &ZR_TeamData::meetGeneralsAgain);
    on(message::lineup, &ZR_TeamData::sc_ger_pos_list);
    on(message::lineupPower, &ZR_TeamData::sc_ger_refresh_fight_power);
    on(message::aides, &ZR_TeamData::sc_ger_lieu_pos_list);
    hearOfAides();
}

bool ZR_TeamData::checkInTeam(const GerData* general) const
{
    const auto holds = [general](const auto& place) {
        return place.ger && place.ger->gerID == general->gerID;
    };
    // The null test has to stay in front: holds reads general->gerID as soon as it meets a taken
    // place.
    return general && (std::ranges::any_of(slots, holds) || std::ranges::any_of(aides, holds));
}

template <class Places>
static int placeOf(const Places& places, uint64_t uid)
{
    const auto found =
        std::ranges::find_if(places, [uid](auto& place) { return place.ger && place.ger->gerID == uid; });
    return found == places.end() ? -1 : int(found - places.begin());
}
int ZR_TeamData::getGerPosByGerID(uint64_t uid) const { return placeOf(slots, uid); }
int ZR_TeamData::getLiPosByGerID(uint64_t uid) const { return placeOf(aides, uid); }

// Asking has an effect: an empty lineup opens a message box, so this doesn't suit a silent check.
bool ZR_TeamData::isTeamNone() const
{
    if (std::ranges::any_of(slots, [](auto& slot) { return slot.ger != nullptr; })) return false;
    ZR_Message::box(getText(10000691), getText(10000692));
    return true;
}

// Adds up the stored powers, which sc_ger_refresh_fight_power overwrites when the server tells new
// ones.
uint64_t ZR_TeamData::getFightPower() const
{
    uint64_t power = 0;
    for (const auto& slot : slots) power += slot.ger ? slot.ger->gerFightPower : 0;
    return power;
}

int ZR_TeamData::getLimitGerByLevel(int level)
{
    const auto isOpen = [level](int from) { return from <= level; };
    // Three places are open from the start: level 4 gives 3, level 5 gives 4, level 15 gives 5 and
    // level 25 gives 6.
    return 3 + int(std::ranges::count_if(morePlacesFrom, isOpen));
}

int ZR_TeamData::getLimitGer() const { return getLimitGerByLevel(ZR_RoleData::getInstance()->level); }

int ZR_TeamData::nextPlaceFrom() const
{
    // Finds the first level strictly above the player's, for which morePlacesFrom must stay in
    // rising order. At level 5 the answer is 15, at level 25 it is 0.
    const auto next = std::ranges::upper_bound(morePlacesFrom, ZR_RoleData::getInstance()->level);
    return next == morePlacesFrom.end() ? 0 : *next;
}

int ZR_TeamData::placesLeft() const
{
    const auto fighters = std::ranges::count_if(slots, [](auto& slot) { return slot.ger != nullptr; });
    return std::max(0, getLimitGer() - int(fighters));
}

// His level limits how many fight, not where: of the places where nobody stands the last ones wait for it.
bool ZR_TeamData::isPlaceFree(int place) const
{
    const auto isEmpty = [](auto& slot) { return !slot.ger; };
    // Counts the empty places before this one. At level 5 four may fight; with places 0 and 1
    // taken two are left, so 2 and 3 are free (0 and 1 empty before them), but 4 is not (2 before
    // it). The place must be within 0 to 5, which isn't tested.
    return isEmpty(slots[size_t(place)]) &&
           std::count_if(slots.begin(), slots.begin() + place, isEmpty) < placesLeft();
}

namespace {

bool isMetByItems(const ZR_DestinyData& destiny, const GerData& wearer)
{
    // What a general wears lies in the bag under his uid, so the whole bag is searched for an item
    // of that kind with him as its wearer.
    return destiny.isMet([&wearer](int kind) {
        return std::ranges::any_of(ItemManager::getInstance()->getItemArray(), [&](const auto& item) {
            return item->itemID == kind && item->itemGerID == wearer.gerID;
        });
    });
}

// Through counts the caller decides which places may contribute, such as active aides alone.
template <class Places, class Counts>
bool isMetBy(const Places& places, const ZR_DestinyData& destiny, Counts counts)
{
    return destiny.isMet([&](int kind) {
        return std::ranges::any_of(places, [&](const auto& place) {
            return place.ger && place.ger->gerTypeID == kind && counts(place);
        });
    });
}

}

ZR_TeamData::DestinyState ZR_TeamData::IsUnLockDestiny(const ZR_DestinyData& destiny,
                                                       const GerData* general) const
{
    using enum DestinyState;
    // Compares the object, not the uid as checkInTeam does: the caller must pass the very general
    // that the lineup holds.
    const auto isHis = [general](const auto& place) { return general && place.ger == general; };
    const bool fights = std::ranges::any_of(slots, isHis);
    const auto aide = std::ranges::find_if(aides, isHis);
    // Past this line general isn't null, since isHis matches no place for null, and aide points at
    // a real place if he doesn't fight.
    if (!fights && aide == aides.end()) return Inactive;
    if (destiny.destinyType != ZR_DestinyData::Generals)
        return isMetByItems(destiny, *general) ? Active : Inactive;

    const auto isActive = [](const LieutenantData& aide) { return aide.isActive(); };
    const bool isMetByFighters = isMetBy(slots, destiny, [](auto&) { return true; });
    // For a fighter the other fighters come first, and aides count only while they are active.
    if (fights) return isMetByFighters ? Active : isMetBy(aides, destiny, isActive) ? ByAides : Inactive;
    // For an aide the order is turned round: all aides are asked first, active or not, and the
    // fighters count only if he is active himself.
    if (isMetBy(aides, destiny, [](auto&) { return true; })) return ByAides;
    return isMetByFighters && aide->isActive() ? Active : Inactive;
}

// ---- Who fights, and who helps.

void ZR_TeamData::cs_ger_pos_list() { Request(message::lineup).send(); }

// The place with a number from the server, which counts from 1; null when there is none.
template <class Places>
static auto* placeAt(Places& places, int number)
{
    return number >= 1 && number <= int(places.size()) ? &places[size_t(number) - 1] : nullptr;
}

void ZR_TeamData::cs_ger_standup(int place, uint64_t uid) { standUp(message::standUp, slots, place, uid); }
void ZR_TeamData::cs_ger_lieu_standup(int place, uint64_t uid)
{
    standUp(message::standUpAide, aides, place, uid);
}

// What a place's general wears stays with the place when another takes it.
template <class Places>
void ZR_TeamData::standUp(const Question& question, Places& places, int place, uint64_t uid)
{
    // Static, so the answer's lambda can use it without a capture after this method has returned.
    static constexpr Refusal why[] = {{2, 10000488}, {3, 10000489}, {4, 10000490}, {5, 10000684}};
    // places may be captured by reference because the callers pass slots or aides, members that
    // outlive the call.
    ask(Request(question).u8(uint8_t(place)).u64(uid), patience, [=, this, &places](SerBuffer& reply) {
        auto* taken = placeAt(places, place);
        if (!taken || !accepted(reply, why)) return;
        if (taken->ger) {
            taken->ger->reckon();
            // Has to run before the place gets its new general, since the old uid tells which
            // items pass to the newcomer.
            for (const auto& item : ItemManager::getInstance()->getItemArray())
                if (item->itemGerID == taken->ger->gerID) item->itemGerID = uid;
        }
        taken->ger = ZR_GerManager::getInstance()->getGerDataByUID(uid);
        if (!questions::isTooLate()) nowGer = uid; // by then he looks after somebody else
        ZR_GerManager::getInstance()->sortGerDataArray();
    });
}

void ZR_TeamData::cs_ger_move_pos(int from, int to, std::function<void()> over)
{
    exchange(message::changePlaces, slots, from, to, std::move(over));
}
void ZR_TeamData::cs_ger_lieu_move_pos(int from, int to, std::function<void()> over)
{
    exchange(message::changeAides, aides, from, to, std::move(over));
}

template <class Places>
void ZR_TeamData::exchange(const Question& question, Places& places, int from, int to,
                           const std::function<void()>& over)
{
    const auto answered = [=, &places](SerBuffer& reply) {
        auto *one = placeAt(places, from), *other = placeAt(places, to);
        if (one && other && accepted(reply)) {
            // Only the generals change places. An aide's boxes and their locks stay with the
            // place, while equipment goes along with its wearer, as it is kept by uid.
            std::swap(one->ger, other->ger);
            ZR_GerManager::getInstance()->sortGerDataArray();
        }
        // Runs after a refusal too, so it mustn't take the exchange for granted.
        if (over) over();
    };
    ask(Request(question).u8(uint8_t(from)).u8(uint8_t(to)), patience, answered, over);
}

// ---- Other lords' lineups.

void ZR_TeamData::cs_ger_view_other(uint32_t roleId, uint16_t server)
{
    ask(Request(message::otherLineup).u32(roleId).u16(server), patience, [server](SerBuffer& reply) {
        auto other = ZR_DataTeamCompare::read(reply);
        // The reply doesn't carry the server, so it is filled in from the request.
        other.server = server;
        if (reply.ok() && !questions::isTooLate()) showTeamCompare(std::move(other));
    });
}

void ZR_TeamData::cs_ger_view_other_dtl(uint32_t roleId, uint16_t server,
                                        std::function<void(LineupDetail)> then)
{
    // A full lineup is given 30, twice the usual patience.
    ask(Request(message::otherGeneral).u32(roleId).u16(server), 30,
        [then = std::move(then)](SerBuffer& reply) {
            auto lineup = LineupDetail::read(reply);
            // A broken, empty or late answer is dropped without a word to the caller, so nothing
            // may depend on then being called.
            if (reply.ok() && !lineup.places.empty() && !questions::isTooLate()) then(std::move(lineup));
        });
}

// ---- What the server tells.

// Places with their generals, and what each wears.
template <class Places>
static void readPlaces(SerBuffer& reply, Places& places)
{
    // The reply is the whole lineup: a place it doesn't name ends up empty.
    for (auto& place : places) place.ger = nullptr;
    reply.each(reply.u16(), [&places](SerBuffer& reply) {
        const uint64_t uid = reply.u64();
        if (auto* place = placeAt(places, reply.u8()))
            place->ger = ZR_GerManager::getInstance()->getGerDataByUID(uid);
        // The worn items are stepped over, even when the place number fits nowhere; otherwise the
        // next uid would be read from the wrong bytes.
        reply.each(reply.u16(), [](SerBuffer& reply) { reply.u64(); });
    });
    ZR_GerManager::getInstance()->sortGerDataArray();
}

void ZR_TeamData::sc_ger_pos_list(SerBuffer& reply) { readPlaces(reply, slots); }

// They have been told anew: what was known of them is old.
void ZR_TeamData::meetGeneralsAgain()
{
    // Replaces each held general with the manager's present object of the same uid; one that isn't
    // found stays as he was. IsUnLockDestiny compares objects, so old ones left here would no
    // longer match.
    const auto meet = [](auto& place) {
        GerData* general =
            place.ger ? ZR_GerManager::getInstance()->getGerDataByUID(place.ger->gerID) : nullptr;
        if (general) place.ger = general;
    };
    std::ranges::for_each(slots, meet);
    std::ranges::for_each(aides, meet);
}

void ZR_TeamData::sc_ger_refresh_fight_power(SerBuffer& reply)
{
    reply.each(reply.u16(), [this](SerBuffer& reply) {
        const auto* slot = placeAt(slots, reply.u8());
        // Read before the place is tested, so that an unknown place doesn't shift the entries
        // behind it.
        const uint64_t power = reply.u64();
        if (slot && slot->ger && reply.ok()) slot->ger->gerFightPower = power;
    });
}

void ZR_TeamData::sc_ger_lieu_pos_list(SerBuffer& reply)
{
    // readPlaces changes nothing but the generals, so the old ids have to be cleared here.
    for (auto& aide : aides)
        for (auto& box : aide.boxes) box.id = 0; // they are told anew after this
    readPlaces(reply, aides);
}
