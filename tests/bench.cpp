// Measures how fast the game draws, opens and scrolls, and how idle it is. Times are the main thread's own processor
// time; what the software rasteriser does on other threads doesn't count.

#include "gallery/Showing.h"

#include "engine/Director.h"
#include "engine/nodes/List.h"
#include "generals/ZR_NodeGerUnit.h"
#include "generals/widgets/ZR_NodeGerCard.h"

#include <SDL.h>
#include <dlfcn.h>
#include <fmt/format.h>
#include <malloc.h>

#include <cstdlib>
#include <new>
#include <time.h>

// ---- What the game asks of the machine, counted or written down on its way.

static thread_local long allocations = 0, living = 0;

// Where these were inlined, the compiler would take malloc and free for a mistake.
[[gnu::noinline]] void* operator new(size_t size)
{
    // Both counters are thread_local, so only the calling thread's own news and deletes show. The
    // first only rises; the second is balanced by operator delete.
    ++allocations, ++living;
    if (void* memory = malloc(size)) return memory;
    throw std::bad_alloc();
}
[[gnu::noinline]] void operator delete(void* memory) noexcept
{
    // Deleting null is allowed and never had a matching new, so it mustn't lower the count.
    if (memory) --living;
    free(memory);
}
// The sized form forwards to the plain one, so that the count is kept in one place.
void operator delete(void* memory, size_t) noexcept { operator delete(memory); }

namespace {

template <class Function>
Function* original(const char* name)
{
    // RTLD_NEXT looks behind this program for the library's own function. An ordinary lookup could
    // find the replacement below, which would then call itself forever.
    return reinterpret_cast<Function*>(dlsym(RTLD_NEXT, name));
}

// One recorded draw call. The vertices are a copy, the texture is only pointed to and has to
// outlive the batch. Indices aren't kept, as the replay takes every four vertices for a quad.
struct Batch {
    SDL_Texture* texture;
    SDL_Rect clip;
    std::vector<SDL_Vertex> vertices;
};
// Null except while bareLoop draws the one frame that it wants to replay.
std::vector<Batch>* recorded = nullptr;
long glyphs = 0;

}

extern "C" int SDL_RenderGeometry(SDL_Renderer* renderer, SDL_Texture* texture, const SDL_Vertex* vertices,
                                  int count, const int* indices, int indexCount)
{
    // Looked up at the first call and kept, so that later calls don't pay for the search.
    static const auto draw = original<decltype(SDL_RenderGeometry)>("SDL_RenderGeometry");
    if (recorded) {
        // The caller's array need not outlive this call, hence the copy. The clip is a state of
        // the renderer, not an argument, and has to be asked for separately.
        Batch& batch = recorded->emplace_back(Batch{texture, {}, {vertices, vertices + count}});
        SDL_RenderGetClipRect(renderer, &batch.clip);
    }
    return draw(renderer, texture, vertices, count, indices, indexCount);
}

extern "C" struct SDL_Surface* TTF_RenderGlyph32_Blended(struct _TTF_Font* font, Uint32 character,
                                                         SDL_Color color)
{
    using Render = SDL_Surface*(struct _TTF_Font*, Uint32, SDL_Color);
    static const auto render = original<Render>("TTF_RenderGlyph32_Blended");
    // This only ever rises; measureRest compares it before and after a frame.
    ++glyphs;
    return render(font, character, color);
}

namespace {

constexpr float tick = 1 / 60.f;
constexpr int rounds = 40;

double milliseconds()
{
    // This clock stands still while the thread sleeps or waits. Seconds and nanoseconds are joined
    // in milliseconds: 2 s and 500,000 ns give 2000.5.
    timespec time{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return double(time.tv_sec) * 1e3 + double(time.tv_nsec) / 1e6;
}

template <class Work>
double costOf(Work work)
{
    const double before = milliseconds();
    work();
    return milliseconds() - before;
}

// Takes a copy, because nth_element reorders what it is given. Of an even number it returns the
// upper of the middle two: of 40 values, the one at index 20. There must be at least one value.
double median(std::vector<double> values)
{
    std::ranges::nth_element(values, values.begin() + long(values.size() / 2));
    return values[values.size() / 2];
}

// What one of many rounds usually costs.
template <class Work>
double usualCost(int rounds, Work work)
{
    std::vector<double> costs;
    // The work is told its round, by which drawAnew changes something from each round to the next.
    for (int i = 0; i < rounds; ++i) costs.push_back(costOf([&] { work(i); }));
    return median(costs);
}

// Stays false once any goal is missed, and decides the exit status of the program.
bool allReached = true;

void tell(const std::string& what, double figure, double goal, const char* unit)
{
    // Goals are upper limits and may be met exactly, so a goal of 0 asks for nothing at all.
    const bool reached = figure <= goal;
    allReached &= reached;
    fmt::print("{:<58}{:>8.2f} {:<6} goal {}{}\n", what, figure, unit, goal, reached ? "" : "   MISSED");
}

const Exhibit& exhibit(std::string_view name)
{
    const auto& all = Exhibits::all();
    const auto found = std::ranges::find(all, name, &Exhibit::name);
    // A misspelt name ends the whole run here, so callers can use the reference without a check.
    if (found == all.end()) {
        fmt::print("The gallery has no {}.\n", name);
        exit(1);
    }
    return *found;
}

// Something changes in every frame, so that all of it is drawn anew.
void drawAnew(int round)
{
    // Even rounds give 254 and odd ones 255: a difference too small to see, but a change for the
    // engine. Two rounds of the same parity in a row would change nothing.
    director::runningScene()->setOpacity(254 + round % 2);
    director::frame(tick);
}

// The same quads from the same textures, as plainly as SDL can.
double bareLoop()
{
    std::vector<Batch> batches;
    recorded = &batches;
    drawAnew(0);
    // Has to end before the replay: the calls below go through the replaced SDL_RenderGeometry
    // too, and would append to the very batches that are being walked through.
    recorded = nullptr;

    // SDL numbers its windows from 1, so this is the first one that was opened.
    SDL_Renderer* renderer = SDL_GetRenderer(SDL_GetWindowFromID(1));
    return usualCost(rounds, [&](int) {
        // Two triangles, 0 1 2 and 2 1 3, make a quad. They share the side from 1 to 2.
        constexpr int corners[] = {0, 1, 2, 2, 1, 3};
        SDL_RenderClear(renderer);
        for (const auto& batch : batches) {
            SDL_RenderSetClipRect(renderer, &batch.clip);
            // Each quad gets a call of its own: a batch of 40 vertices is replayed in ten calls.
            for (size_t first = 0; first < batch.vertices.size(); first += 4)
                SDL_RenderGeometry(renderer, batch.texture, &batch.vertices[first], 4, corners, 6);
        }
        SDL_RenderPresent(renderer);
    });
}

// Whatever else the machine does slows both sides of a comparison: they take turns, and the usual turn counts.
constexpr int turns = 9;

// The driver's threads share the work unevenly at first, by which comparisons would suffer.
void warmUp()
{
    const Showing showing(exhibit("ZR_LayerMain lord60"));
    // Takes the same turns as measureScreen, twice as many, and throws the results away.
    for (int turn = 0; turn < 2 * turns; ++turn) {
        bareLoop();
        usualCost(rounds, drawAnew);
    }
}

void measureScreen(const char* what, std::string_view window)
{
    const Showing showing(exhibit(window));
    // Leaves the opacity at 255, so that round 0 in bareLoop, at 254, is a change and its
    // recording gets a full frame.
    drawAnew(1);
    std::vector<double> frames, ratios;
    for (int turn = 0; turn < turns; ++turn) {
        const double bare = bareLoop();
        frames.push_back(usualCost(rounds, drawAnew));
        // The ratio is formed within a turn, from two figures taken right after one another. A
        // slow spell of the machine then weighs on both and mostly cancels out.
        ratios.push_back(frames.back() / bare);
    }
    tell(fmt::format("a frame of the {}", what), median(frames), 4, "ms");
    tell("  against a bare loop that draws the same", median(ratios), 1.5, "times");
}

struct ListCosts {
    double opening, scrolling;
};

// Opens a list of so many rows ten times and scrolls it forty times, in a scene of its own, and
// returns the median of each in milliseconds.
ListCosts costsOfList(int rows)
{
    const auto& generals = ZR_GerManager::getInstance()->getGerDataArray();
    const auto scene = make<Scene>();
    director::runScene(scene);
    // The new scene's first frame is drawn before the clock runs, so it isn't charged to the list.
    director::frame(tick);
    const auto list = make<List>();
    list->setSize(scene->size());
    const double opening = usualCost(rounds / 4, [&](int) {
        // From the second round on, the list still hangs in the scene from the round before.
        // Taking it out makes every round an opening.
        list->removeFromParent();
        scene->add(list);
        list->showRows(rows, [&](int index) -> Ref<Node> {
            // Rows beyond the number of generals start again with the first, so 5,000 rows need no
            // 5,000 generals. The array mustn't be empty.
            return make<ZR_NodeGerUnit>(*generals[size_t(index) % generals.size()], ZR_NodeGerUnit::Browse);
        });
        director::frame(tick);
    });
    const double scrolling = usualCost(rounds, [&](int) {
        list->setOffset({0, list->offset().y + 9});
        director::frame(tick);
    });
    return {opening, scrolling};
}

void measureList()
{
    const Showing showing(exhibit("ZR_LayerGerUnion many"));
    // The result is dropped: what only the very first list has to pay shouldn't fall on one side
    // of the comparison.
    costsOfList(50);
    std::vector<double> opening, scrolling;
    for (int turn = 0; turn < turns; ++turn) {
        const auto few = costsOfList(50), many = costsOfList(5000);
        // Costs that don't depend on the number of rows give a ratio near 1; costs that grow with
        // it would approach 100.
        opening.push_back(many.opening / few.opening);
        scrolling.push_back(many.scrolling / few.scrolling);
    }
    tell("scrolling 5,000 rows against 50", median(scrolling), 1.2, "times");
    tell("opening 5,000 rows against 50", median(opening), 2, "times");
}

// All gifts are ready, so no clock runs.
void measureRest()
{
    const Showing showing(exhibit("ZR_LayerMain gifts"));
    director::frame(tick);
    long allocated = 0, drawn = 0;
    // 300 frames of a sixtieth are five seconds of the game's time.
    for (int i = 0; i < 300; ++i) {
        const long before = allocations, glyphsBefore = glyphs;
        director::frame(tick);
        // The worst single frame counts for memory, the sum of all frames for characters. As both
        // goals are 0, one slip in any frame is enough to miss them.
        allocated = std::max(allocated, allocations - before);
        drawn += glyphs - glyphsBefore;
    }
    tell("an untouched home screen: calls of new in a frame", double(allocated), 0, "");
    tell("an untouched home screen: characters drawn", double(drawn), 0, "");
}

// Whatever lists, shows or feeds a lord's 300 generals.
void measureGenerals()
{
    const Showing showing(exhibit("ZR_LayerGerUnion many"));
    for (const char* window :
         {"ZR_LayerGerUnion", "ZR_LayerGerEnhance", "ZR_LayerGerUpdate", "ZR_NodeUpdateGerList"}) {
        // Each window gets a fresh scene, whose own first frame is drawn outside the measurement.
        const auto scene = make<Scene>();
        director::runScene(scene);
        director::frame(tick);
        double worst = costOf([&] {
            scene->add(exhibit(window).open());
            director::frame(tick);
        });
        // Work put off to later frames counts as well: the half second after the opening is
        // searched for a longer one.
        for (int i = 0; i < 30; ++i) worst = std::max(worst, costOf([] { director::frame(tick); }));
        tell(fmt::format("opening {} of 300, longest frame", window), worst, 50, "ms");
    }
}

// From one tab to the next, while the page before dissolves. All have been seen before.
void measurePages()
{
    constexpr Page pages[] = {page::home,       page::campaign, page::general, page::adventure,
                              page::recruiting, page::friends,  page::bag,     page::mail};
    Showing showing(exhibit("ZR_LayerMain lord60"));
    std::vector<double> first, dissolving;
    for (int turn = 0; turn < turns; ++turn)
        for (const Page page : pages) {
            const double opening = costOf([&] {
                goTo(page);
                director::frame(tick);
            });
            // Eight frames are about 0.13 s after the change, while the old page is still
            // dissolving.
            std::vector<double> frames;
            while (frames.size() < 8) frames.push_back(costOf([] { director::frame(tick); }));
            // Lets the change come to its end, so that the next opening isn't measured on top of
            // it.
            showing.pass(1);
            // In the first turn pages are shown for the first time. The other eight turns give 64
            // figures each.
            if (turn == 0) continue;
            first.push_back(opening);
            dissolving.push_back(median(frames));
        }
    tell("a change of pages, to its first picture", std::ranges::max(first), 50, "ms");
    tell("  a frame while the page before dissolves", median(dissolving), 8, "ms");
}

// All of them hang in the pager at once.
void measureCards()
{
    const Showing showing(exhibit("ZR_NodeGerCard"));
    const auto scene = make<Scene>();
    director::runScene(scene);
    director::frame(tick);
    double worst = costOf([&] {
        const auto pager = make<ScrollView>();
        pager->setDirection(Direction::Horizontal);
        pager->setSize(scene->size());
        const float width = scene->size().width;
        pager->setContentSize({width * 200, scene->size().height});
        for (int i = 0; i < 200; ++i) {
            // The first number runs from 1 to 110 and starts again at i = 110, the second from 0
            // to 19, so neighbouring cards differ.
            const auto card = make<ZR_NodeGerCard>(GerLook(uint16_t(1 + i % 110), i % 20));
            // One card to each screen's width: card 2 stands at 2.3 widths.
            card->setPosition(width * (float(i) + 0.3f), 200);
            pager->container()->add(card);
        }
        scene->add(pager);
        director::frame(tick);
    });
    for (int i = 0; i < 30; ++i) worst = std::max(worst, costOf([] { director::frame(tick); }));
    tell("opening a pager of 200 generals' cards, longest frame", worst, 50, "ms");
}

// Twelve fighters with everything that they can do, as the player sees it: from the press on, and from the first blow on.
void measureFight()
{
    const Showing showing(exhibit("ZR_LayerMain"));
    const auto open = exhibit("battle").open;
    std::vector<double> openings, usual, longest;
    for (int turn = 0; turn < 3; ++turn) {
        openings.push_back(costOf([&] {
            open();
            director::frame(tick);
        }));
        // The time before the first blow passes unmeasured, as the figures below are about the
        // fight itself.
        for (float seconds = 0; seconds < 2.6f; seconds += tick) director::frame(tick);
        std::vector<double> frames;
        while (frames.size() < 60 * 30) frames.push_back(costOf([] { director::frame(tick); }));
        director::popScene();
        usual.push_back(median(frames));
        longest.push_back(std::ranges::max(frames));
    }
    // Only the first opening counts, since the later two may find ready what it had to prepare.
    tell("opening a fight, to its first picture", openings.front(), 300, "ms");
    tell("  from the first blow on, a frame", median(usual), 4, "ms");
    tell("  from the first blow on, the longest frame", median(longest), 16, "ms");

    long before = 0;
    constexpr int fights = 1000, used = 20; // by then all that is kept for good is there
    for (int i = 0; i < fights + used; ++i) {
        // Taken after twenty fights. If each of the following 1,000 left a single object behind,
        // the difference would be 1,000 against a goal of 20.
        if (i == used) before = living;
        open();
        for (int frame = 0; frame < 20; ++frame) director::frame(0.1f, false);
        director::popScene();
        director::frame(tick, false);
    }
    tell(fmt::format("  {} fights: objects left in memory", fights), double(living - before), 20, "");
}

// A lord who has everything goes from page to page for an hour, and fights in between. The first minutes fill what is
// kept for good: pictures, texts, the server's diary.
void measureHour()
{
    constexpr Page pages[] = {
        page::home,     page::generals,   page::equipment, page::treasures, page::bag,
        page::campaign, page::adventure,  page::ladder,    page::robbery,   page::king,
        page::lineup,   page::general,    page::boxes,     page::ingots,    page::charge,
        page::friends,  page::challenges, page::mail,      page::settings,  page::recruiting,
    };
    Showing showing(exhibit("ZR_LayerMain lord60"));
    const auto fight = exhibit("battle").open;
    // A minute is twenty pages of 2.5 s and a fight of 10 s. It ends on the home page each time,
    // so that the figures before and after are taken on the same screen.
    const auto play = [&](int minutes) {
        for (int minute = 0; minute < minutes; ++minute) {
            for (const Page page : pages) {
                goTo(page);
                showing.pass(2.5f);
            }
            fight();
            showing.pass(10);
            director::popScene();
        }
        goTo(page::home);
        showing.pass(1);
    };
    const auto memory = [] {
        const auto info = mallinfo2();
        // Blocks in use within malloc's heaps plus those mapped singly, in KB. Unlike the count of
        // new, this includes what C libraries take from malloc.
        return double(info.uordblks + info.hblkhd) / 1024;
    };
    play(15);
    // Taken after the first fifteen minutes, so that what they fill isn't mistaken for growth
    // during the sixty that follow.
    const long objects = living;
    const double kilobytes = memory();
    play(60);
    tell("an hour of play: objects left in memory", double(living - objects), 200, "");
    tell("an hour of play: memory grown", memory() - kilobytes, 500, "KB");
}

}

int main()
{
    // Comes before all measurements, which need a window and its renderer.
    openStage({320, 568});
    constexpr std::pair<const char*, std::string_view> screens[] = {
        {"home", "ZR_LayerMain lord60"},
        {"list of generals", "ZR_LayerGerUnion"},
        {"lineup", "ZR_LayerGerEquipment full"},
        {"aides' drill", "ZR_LayerAidGerBatBox full"},
        {"equipment", "ZR_LayerListEquip pieces"},
        {"bag", "ZR_LayerItemListAll equipment"},
        {"campaign map", "ZR_LayerBattleInfo advanced"},
        {"adventure map", "ZR_LayerAdventure"},
        {"friends", "ZR_LayerFriend many"},
        {"letters", "ZR_MailMainView lords"},
        {"chat", "ZR_LayerChatList"},
        {"shop", "ZR_LayerShopBox"},
        {"ten recruits' cards", "ZR_LayerRewardTen done"},
        {"ladder", "ZR_PvpTable high"},
        {"robbery", "ZR_TreasureRobTable four"},
        {"king's contest", "ZR_LayerKing fights"},
    };
    measureHour(); // first: what the driver keeps of the others comes and goes
    warmUp();
    for (const auto& [what, window] : screens) measureScreen(what, window);
    measurePages();
    measureList();
    measureRest();
    measureGenerals();
    measureCards();
    measureFight();
    // A missed goal makes the run fail for whoever started it, yet all figures are printed first.
    return allReached ? 0 : 1;
}
