/*
 * Builds the two sides of a fight out of the tables, the player's lasting lists and what a script
 * gives, and lets them fight. `general` reckons a fighter from his kind, level and rank; `own`
 * adds what he wears, his stars and his fate; `ownSide` and `otherSide` choose where each army
 * comes from. `fight` marks the second side by negative places and returns the outcome as a row.
 * The bonus of the helpers passes through the player's lasting names, so the piece that sums it up
 * must run before `aided` reads it.
 */
#include "localserver/script/Armies.h"

#include "localserver/Fight.h"
#include "localserver/script/Scripts.h"
#include "localserver/script/Tables.h"
#include "localserver/script/Wire.h"

#include <algorithm>
#include <cmath>
#include <set>

namespace localserver {
namespace {

const Value* find(const Names& names, std::string_view name) // null when there is none
{
    const auto found = names.find(name);
    return found == names.end() ? nullptr : &found->second;
}

// `otherwise` stands in only for a missing field; one that is there and holds 0 stays 0.
int64_t field(const Names& names, std::string_view name, int64_t otherwise = 0)
{
    const Value* found = find(names, name);
    return found ? number(*found) : otherwise;
}
int64_t field(const Row& row, std::string_view name, int64_t otherwise = 0)
{
    return field(row.fields, name, otherwise);
}

const std::vector<std::shared_ptr<Row>>& rows(const Names& names, std::string_view name)
{
    const Value* found = find(names, name);
    if (!found) throw std::runtime_error("there is no list \"" + std::string(name) + '"');
    return list(*found)->rows;
}

// The row of a table that has this number; null when there is none.
const Row* kindOf(const std::string& name, std::string_view key, int64_t id)
{
    // A table is indexed at its first use and kept. The key counts only then, so a table must be
    // asked for by the same key everywhere. Of rows with the same number the last one stays.
    static std::map<std::string, std::map<int64_t, std::shared_ptr<Row>>> known;
    auto& kinds = known[name];
    if (kinds.empty())
        for (auto& row : table(name)->rows) kinds[field(*row, key)] = row;
    const auto found = kinds.find(id);
    return found == kinds.end() ? nullptr : found->second.get();
}

// Attack, life and other gifts of a talent or an item.
void give(Fighter& fighter, int64_t gift, int64_t value)
{
    // Gifts 1 and 2 go straight into attack and life; the others are kept by their number, and
    // numbers beyond the array are passed over.
    if (gift == 1)
        fighter.attack += value;
    else if (gift == 2)
        fighter.life += value;
    else if (gift > 0 && gift < int64_t(fighter.gifts.size()))
        fighter.gifts[size_t(gift)] += value;
}

Skill readSkill(const Row& row)
{
    // The position in this list is cast to `Skill::Reach`, so both must keep the same order: "two"
    // is 2, "column" is 6.
    constexpr std::string_view reaches[] = {"one",         "any",    "two",   "three", "weakest",
                                            "two weakest", "column", "front", "back",  "all"};
    const auto reach = std::ranges::find(reaches, text(row.fields.at("reach")));
    if (reach == std::end(reaches)) throw std::runtime_error("a skill can't reach whom it should");
    return {Skill::Reach(reach - reaches), field(row, "harm"),   field(row, "heal"),
            field(row, "stuns"),           field(row, "drains"), field(row, "attack"),
            field(row, "guard"),           field(row, "rage"),   field(row, "wound")};
}

// One of his seven skills: the plain and the special attack, and what his rank awakens.
void learn(Fighter& fighter, size_t place, int64_t id)
{
    // The rank that each place needs: the first two are there from the start, the fourth awakens
    // at rank 5, the seventh at 20. Awakened skills add only their gifts and the power to revive;
    // their harm and reach aren't read.
    constexpr int64_t ranks[] = {0, 0, 2, 5, 10, 15, 20};
    const Row* skill = kindOf("xml/skill/skill.xml", "skillID", id);
    if (!skill || place >= std::size(ranks) || fighter.rank < ranks[place]) return;
    if (place == 0) fighter.kind = id;
    if (place < 2) (place == 0 ? fighter.plain : fighter.special) = readSkill(*skill);
    fighter.revives |= field(*skill, "revives") == 1;
    for (auto& talent : rows(skill->fields, "parts"))
        give(fighter, field(*talent, "Type"), field(*talent, "Value"));
}

Fighter general(int64_t type, int64_t level, int64_t rank, int place)
{
    const Row* kind = kindOf("xml/general.xml", "gertypeid", type);
    if (!kind) throw std::runtime_error("there is no general " + std::to_string(type));
    // To the last digit as the client reckons it.
    const float byLevel = 0.1f * float(level - 1) + 1.f, byRank = std::pow(2.f, 0.1f * float(rank));
    // Rank, attack and life must be set before the parts are read: `learn` asks for the rank, and
    // gifts are added on top without growing by level. At level 11 and rank 10 both factors are 2,
    // so an attack of 100 becomes 400.
    Fighter fighter;
    fighter.uid = fighter.type = type;
    fighter.rank = rank;
    fighter.level = level;
    fighter.place = place;
    fighter.attack = int64_t(float(field(*kind, "gerAttack")) * byLevel * byRank);
    fighter.life = int64_t(float(field(*kind, "gerHpMax")) * byLevel * byRank);
    for (auto& part : rows(kind->fields, "parts"))
        for (auto& each : rows(part->fields, "parts")) {
            const std::string element = text(each->fields["element"]);
            // "skill1" is place 0 and "skill4" is place 3. Another last character gives a place
            // out of range, which `learn` passes over.
            if (element.starts_with("skill"))
                learn(fighter, size_t(element.back() - '1'), field(*each, "skillID"));
            if (element == "talent") give(fighter, field(*each, "Type"), field(*each, "Value"));
        }
    return fighter;
}

void wear(Fighter& fighter, const Row& item)
{
    const Row* kind = kindOf("xml/item/item.xml", "Id", field(item, "type"));
    if (!kind) return;
    // Only attack and life grow with the item. At level 11 and rank 10 the growth is 2 * 4 = 8, so
    // 50 attack count as 400; at level 1 and rank 0 it is 1.
    const double growth =
        (1 + 0.1 * double(field(item, "level") - 1)) * std::pow(4, 0.1 * double(field(item, "rank")));
    for (auto& each : rows(kind->fields, "parts")) {
        const int64_t gift = field(*each, "Type"), value = field(*each, "Value");
        give(fighter, gift, gift <= 2 ? int64_t(double(value) * growth) : value);
    }
}

int64_t power(const Fighter& fighter) { return fighter.attack * 2 + fighter.life / 4; }

// Multiplied first and divided last, so that whole numbers lose only the final fraction. `of` must
// not be 0.
void multiply(Fighter& fighter, int64_t by, int64_t of)
{
    fighter.attack = fighter.attack * by / of;
    fighter.life = fighter.life * by / of;
}

// The kind of the general who stands at a place of the lineup or of aid; 0: nobody does.
int64_t kindAt(const Player& player, const Row& place)
{
    const auto& generals = rows(player.lasting, "generals");
    const auto found =
        std::ranges::find(generals, field(place, "general"), [](auto& each) { return field(*each, "uid"); });
    return found == generals.end() ? 0 : field(**found, "type");
}

using Kinds = std::set<int64_t>;

// Those among whom a general may find all whom fate has joined him with: the fighters, or the helpers. Fighters and a
// helper count for each other once his place has been drilled for him.
std::vector<Kinds> companions(const Player& player, int64_t uid)
{
    // Nobody is returned for a general who neither fights nor helps, and `fulfil` then gives him
    // nothing, not even for what he wears. The sets stay apart on purpose: one of them alone must
    // hold all that a destiny needs, so a fighter can't take one companion from the lineup and
    // another from the helpers.
    const auto& lineup = rows(player.lasting, "lineup");
    const auto& aides = rows(player.lasting, "aides");
    const auto isHis = [uid](auto& place) { return field(*place, "general") == uid; };
    const bool fights = std::ranges::any_of(lineup, isHis);
    const auto aide = std::ranges::find_if(aides, isHis);
    if (!fights && aide == aides.end()) return {};

    Kinds fighters, helpers, active;
    for (auto& place : lineup) fighters.insert(kindAt(player, *place));
    for (auto& each : aides) {
        helpers.insert(kindAt(player, *each));
        if (isActive(player, *each)) active.insert(kindAt(player, *each));
    }
    if (fights) return {fighters, active};
    return isActive(player, **aide) ? std::vector{helpers, fighters} : std::vector{helpers};
}

// Fate strengthens him who fights or helps together with the right ones, or wears the right things.
void fulfil(Fighter& fighter, const Player& player, const Kinds& worn)
{
    const auto beside = companions(player, fighter.uid);
    if (beside.empty()) return;
    int64_t attack = 0, life = 0; // in hundredths of a percent
    // A general's destinies are numbered after his kind: 1203 has 12031 to 12035. Gaps are
    // allowed.
    for (int64_t number = 1; number <= 5; ++number) {
        const Row* destiny = kindOf("xml/destiny.xml", "destinyID", fighter.type * 10 + number);
        if (!destiny) continue;
        const auto haveAll = [destiny](const Kinds& those) {
            // A need of 0 is an unused column. It is tested first, since the sets may hold a 0 for
            // an empty place.
            return std::ranges::all_of(std::array{"1", "2", "3", "4"}, [&](std::string each) {
                const int64_t need = field(*destiny, "destinyNeed" + each);
                return need == 0 || those.contains(need);
            });
        };
        // Type 1 asks for companions, any other for things worn.
        const bool isMet =
            field(*destiny, "destinyType") == 1 ? std::ranges::any_of(beside, haveAll) : haveAll(worn);
        // The bonuses are summed first and applied once, so they don't compound: two of 1000 make
        // an attack of 400 into 480, not 484.
        for (auto& bonus : rows(destiny->fields, "parts"))
            if (isMet) (field(*bonus, "Type") == 17 ? attack : life) += field(*bonus, "Value");
    }
    fighter.attack += fighter.attack * attack / 10000;
    fighter.life += fighter.life * life / 10000;
}

Fighter own(const Player& player, const Row& row, int place)
{
    // `general` leaves the number of the kind in `uid`; his own must replace it before items and
    // stars are matched by it. Fate comes last, because its percentages also count what items and
    // stars have added.
    Fighter fighter = general(field(row, "type"), field(row, "level"), field(row, "rank"), place);
    fighter.uid = field(row, "uid");
    Kinds worn;
    for (auto& item : rows(player.lasting, "items")) {
        if (field(*item, "general") != fighter.uid) continue;
        wear(fighter, *item);
        worn.insert(field(*item, "type"));
    }
    for (auto& star : rows(player.lasting, "stars"))
        if (field(*star, "general") == fighter.uid)
            give(fighter, field(*star, "type"), field(*star, "value"));
    fulfil(fighter, player, worn);
    return fighter;
}

using Army = std::vector<Fighter>;

// Runs a piece that only reckons or writes.
void use(Turn& turn, const char* piece, std::vector<Local> given = {}, Payload* written = nullptr)
{
    // The piece gets a turn of its own, so that its locals, and what it writes, don't mix with
    // those of the script that is running. The player is the same one, and changes to him last.
    Turn own{turn.caller, turn.player, {}, {}, std::move(given), written};
    turn.player->scripts.piece(piece)(own);
}

// Those who help from behind add to each what was summed up last.
Army aided(Army army, const Names& lasting)
{
    // In hundredths of a percent: with an `aid_attack` of 500 an attack of 400 becomes 420. `at`
    // throws when the sums have never been made.
    for (Fighter& each : army) {
        each.attack += each.attack * number(lasting.at("aid_attack")) / 10000;
        each.life += each.life * number(lasting.at("aid_hp")) / 10000;
    }
    return army;
}

// The lord's own.
Army lineup(Turn& turn)
{
    // Summed anew each time, because `lineupOf` may have left another lord's sums in the same
    // names.
    use(turn, "sum_aid");
    const Names& lasting = turn.player->lasting;
    Army army;
    for (auto& place : rows(lasting, "lineup"))
        for (auto& row : rows(lasting, "generals"))
            if (field(*row, "uid") == field(*place, "general"))
                army.push_back(own(*turn.player, *row, int(field(*place, "place"))));
    // Only now, after `own` has matched items and stars by the true number: 7 becomes 65543.
    for (Fighter& each : army)
        each.uid += 1 << 16; // whose number is that of his kind is a monster to the client
    return aided(std::move(army), lasting);
}

// Another lord's six, whom lord_generals.txt names, and together as strong as the lists say.
Army generalsOf(Turn& turn, const std::shared_ptr<Row>& lord)
{
    // The piece writes what it would send, and it is read back here: a count, then rank, level and
    // type of each, all u16. `from` moves along `generals`, which therefore has to outlive it.
    Payload written;
    use(turn, "lord_generals", {{"lord", lord}}, &written);
    const std::string generals = written.take();
    std::string_view from = generals;
    const auto next = [&from] { return number(readValue(*findType("u16"), from)); };

    Army army;
    int64_t sum = 0;
    for (int64_t place = 1, count = next(); place <= count; ++place) {
        const int64_t rank = next(), level = next(), type = next();
        army.push_back(general(type, level, rank, int(place)));
        // Lord 12's general at place 3 gets 123, so that no two of his share a number.
        army.back().uid = field(*lord, "uid") * 10 + place;
        sum += power(army.back());
    }
    // With a sum of 5000 and a listed power of 10000 everybody doubles. Without a listed power
    // they stay as they are, and a sum of 0 is kept from dividing.
    for (Fighter& each : army) multiply(each, field(*lord, "power", sum), std::max<int64_t>(sum, 1));
    return army;
}

Army lineupOf(Turn& turn, const std::shared_ptr<Row>& lord)
{
    // What the piece writes is dropped; it runs for the sums that it leaves in the lasting names,
    // which `aided` reads.
    Payload unread;
    use(turn, "lord_aides", {{"lord", lord}}, &unread);
    return aided(generalsOf(turn, lord), turn.player->lasting);
}

// A row of the campaign's tables: who stands where, and who of them is a boss.
Army guards(const Row& dungeon, int64_t level)
{
    Army army;
    // A kind of 0 leaves the place empty. A level other than 0 goes before the dungeon's own.
    for (int place = 1; place <= 6; ++place)
        if (const int64_t type = field(dungeon, "general0" + std::to_string(place)))
            army.push_back(general(type, level ? level : field(dungeon, "dungeon_level", 1),
                                   field(dungeon, "dungeon_rank"), place));
    const Value* bosses = find(dungeon.fields, "boss_postion");
    if (!bosses) return army;
    // One mark for each place: "100" is filled up to "000100", which makes the fourth a boss with
    // twice the life.
    std::string marks = text(*bosses);
    marks.insert(0, 6 - std::min<size_t>(marks.size(), 6), '0'); // a table's numbers lose their first zeros
    for (Fighter& each : army)
        if (marks[size_t(each.place - 1)] == '1') each.life *= 2;
    return army;
}

// A list of a script's own, (place, type) and what else is known.
Army listed(const List& foes, int64_t level)
{
    Army army;
    for (auto& row : foes.rows) {
        // A row without a place takes the next one, counted from 1 by those already in the army.
        army.push_back(general(field(*row, "type"), level ? level : field(*row, "level", 1),
                               field(*row, "rank"), int(field(*row, "place", int64_t(army.size()) + 1))));
        Fighter& foe = army.back();
        // The full life must be set before the wounds are reckoned from it: 1000 at most and 300
        // left are 700 wounds. A `life` of 0 reads like none given, so he starts unhurt.
        if (const int64_t most = field(*row, "life_max")) foe.life = most;
        if (const int64_t left = field(*row, "life")) foe.wounds = std::max<int64_t>(foe.life - left, 0);
    }
    return army;
}

// The two sides, by what a script says of the fight.
Army ownSide(Turn& turn, const Names& given)
{
    // A named lord goes before a list, and the player's own lineup is what remains.
    const Value *lord = find(given, "attacker"), *others = find(given, "attackers");
    Army army = lord     ? lineupOf(turn, row(*lord))
                : others ? listed(*list(*others), field(given, "level"))
                         : lineup(turn);
    if (find(given, "resting"))
        for (auto& place : rows(given, "resting"))
            std::erase_if(army, [&place](auto& each) { return each.place == field(*place, "place"); });
    // In percent on top: a courage of 20 multiplies by 120 / 100, and none changes nothing.
    for (Fighter& each : army) multiply(each, 100 + field(given, "courage"), 100);
    return army;
}

Army otherSide(Turn& turn, const Names& given)
{
    // A level of 0 lets the foes keep their own.
    const int64_t level = field(given, "level");
    if (const Value* dungeon = find(given, "dungeon")) return guards(*row(*dungeon), level);
    if (const Value* lord = find(given, "lord")) return lineupOf(turn, row(*lord));
    if (const Value* foes = find(given, "foes")) return listed(*list(*foes), level);
    // When another lord attacks and no foes are named, the player's lineup defends.
    if (find(given, "attacker")) return lineup(turn);
    throw std::runtime_error("a fight needs a dungeon, a lord or foes");
}

std::shared_ptr<Row> told(const Fighter& fighter)
{
    const auto row = std::make_shared<Row>();
    row->fields = {{"uid", fighter.uid},
                   {"type", fighter.type},
                   {"rank", fighter.rank},
                   {"level", fighter.level},
                   {"place", int64_t(fighter.place)},
                   {"attack", fighter.attack},
                   {"hp", fighter.life},
                   {"power", power(fighter)}};
    // Gifts 1 and 2 are already in attack and life, so the numbered ones begin at 3.
    for (size_t gift = 3; gift < fighter.gifts.size(); ++gift)
        row->fields["gift" + std::to_string(gift)] = fighter.gifts[gift];
    return row;
}

}

bool isActive(const Player& player, const Row& aide)
{
    const Row* box = kindOf("xml/item/LiBoxTemlete.xml", "liid", field(aide, "special"));
    // The drilled place holds for one kind of general only, so it stops counting when another kind
    // stands there.
    return box && field(*box, "value") == kindAt(player, aide);
}

Value strength(const Player& player, const Row& row)
{
    Fighter fighter;
    // `general` would throw for an unknown kind, so it is asked for first; such a row is told as
    // an empty fighter.
    if (kindOf("xml/general.xml", "gertypeid", field(row, "type"))) fighter = own(player, row, 1);
    return told(fighter);
}

Value army(Turn& turn, const std::shared_ptr<Row>& lord)
{
    const auto army = std::make_shared<List>();
    // These are the generals without the bonus of their helpers, which only `lineupOf` adds.
    for (const Fighter& each : generalsOf(turn, lord)) army->rows.push_back(told(each));
    return army;
}

Value fight(Turn& turn, const Names& given)
{
    // Each side applies its helpers' sums before it is returned, so the second may overwrite them.
    Army fighters = ownSide(turn, given);
    for (Fighter& each : otherSide(turn, given)) {
        // The sign tells the sides apart: the foe at place 3 stands at -3.
        each.place = -each.place;
        fighters.push_back(each);
    }

    // A script that names a seed gets that one; otherwise it comes from the player's `fights`,
    // which isn't called when a seed is given.
    const uint32_t seed =
        find(given, "seed") ? uint32_t(field(given, "seed")) : uint32_t(turn.player->fights());
    // The namespace is needed, since within its own initializer `fight` already means the new
    // variable.
    const Fight fight = localserver::fight(fighters, seed);
    const auto outcome = std::make_shared<Row>();
    outcome->fields = {{"record", fight.record}, {"won", fight.isWon},     {"rounds", fight.rounds},
                       {"damage", fight.damage}, {"fallen", fight.fallen}, {"life", fight.life}};
    return outcome;
}

}
