/*
 * Runs the game frame by frame and keeps the stack of scenes. The calls that change scenes work on
 * stack() and leave their result in `wanted`; switchScenes() carries it out after the timers and
 * actions of the frame, so no scene leaves the stage in the middle of a handler. A frame is drawn
 * only if Stage::untouched has been cleared since the last one, which slides, fades and switches
 * do here. Nodes in Stage::removed are held until the frame ends.
 */
#include "engine/Director.h"

#include "engine/Audio.h"
#include "engine/Scheduler.h"
#include "engine/Sight.h"
#include "engine/Window.h"
#include "engine/drawing/Painter.h"
#include "engine/drawing/Picture.h"
#include "engine/files/Http.h"
#include "engine/nodes/Stage.h"

#include <SDL_image.h>

namespace director {
namespace {

constexpr float slideSeconds = 0.2f;
constexpr float dissolveSeconds = 0.15f;
constexpr float longestFrame = 0.1f; // after a stop, time goes on from where it was

bool running = false;
bool animating = true;
bool dropPictures = false;
Events theEvents;

using Stack = std::vector<Ref<Scene>>;
Stack scenes;                // the last one runs
std::optional<Stack> wanted; // as it shall be after this frame
bool slideWanted = false;
Ref<Scene> leaving; // stands still while the next one slides over it
float slid = 0;
float dissolved = dissolveSeconds;

// A scene that is about to go gets no more timers and actions.
void setAsleep(Node& node, bool asleep)
{
    node.asleep = asleep;
    for (const auto& child : node.children()) setAsleep(*child, asleep);
}

void want(Stack stack, bool slide = false)
{
    // The running scene falls asleep when it is about to leave, and wakes again if a later call in
    // the same frame puts it back on top. The new stack must not be empty.
    if (!scenes.empty()) {
        const bool leaves = stack.back() != scenes.back();
        if (leaves) touches::cancelAll();
        setAsleep(*scenes.back(), leaves);
    }
    // A wish that is overruled may hold the only references to its scenes; they live on until the
    // frame ends.
    if (wanted) Stage::removed.insert(Stage::removed.end(), wanted->begin(), wanted->end());
    wanted = std::move(stack);
    slideWanted = slide;
}

// Later calls build on earlier ones: with A running, pushing B and then replacing it by C gives A,
// C, and B never enters.
const Stack& stack() { return wanted ? *wanted : scenes; }

void switchScenes()
{
    if (!wanted) return;
    const Ref<Scene> from = scenes.empty() ? nullptr : scenes.back();
    const Stack before = std::exchange(scenes, std::move(*wanted));
    // Emptied before any scene is told, so that what exit or enter handlers ask for becomes a new
    // wish for the next frame.
    wanted.reset();
    const Ref<Scene> to = scenes.back();
    if (from != to) {
        leaving = slideWanted ? from : nullptr;
        slid = 0;
        if (from) {
            // The old scene leaves the stage before the new one enters, even when it remains
            // visible for the slide.
            Stage::exiting(*from);
            Stage::exit(*from);
        }
        Stage::enter(*to);
        Stage::untouched = Stage::seen = false;
    }
    // Only scenes that are in the stack no more are cleaned up: one that was covered by a push
    // keeps its state for the return.
    for (const auto& scene : before)
        if (!std::ranges::count(scenes, scene)) scene->cleanup();
}

void slide(float seconds)
{
    if (!leaving) return;
    slid += seconds;
    Stage::untouched = false;
    if (slid >= slideSeconds) leaving = nullptr;
}

void fade(float seconds)
{
    if (dissolved >= dissolveSeconds) return;
    // With this limit a fade takes at least five frames, however slow they are.
    dissolved += std::min(seconds, 1 / 30.f); // a page that takes a while to draw doesn't jump into sight
    const float left = std::max(0.f, 1 - dissolved / dissolveSeconds);
    // Squared, the old picture goes quickly at first: halfway through, a quarter of it is left.
    // The painter isn't checked, since only dissolve() starts a fade, and it has asked for one.
    painter()->keptOpacity = left * left;
    Stage::untouched = false;
}

// The stage, or one node alone.
void paint(Painter& painter, Node* alone)
{
    painter.begin(frameSize());
    const Transform toPixels = window::fromStage();
    // Keeps everything inside the stage, so that nothing, not even a scene sliding in, is drawn
    // over the bars.
    painter.pushClip(toPixels.around(designSize()));
    if (alone) {
        // The node is placed as if it stood directly on the stage, without the transforms of its
        // parents.
        alone->visit(painter, toPixels, 1);
    } else if (!scenes.empty()) {
        if (leaving) leaving->visit(painter, toPixels, 1);
        // On a stage 960 wide, 0.05 of 0.2 s leaves a shift of 720 points to the right.
        const float shift = leaving ? designSize().width * (1 - slid / slideSeconds) : 0;
        scenes.back()->visit(painter, toPixels * Transform{1, 0, 0, 1, shift, 0}, 1);
    }
    painter.popClip();
}

void render(Painter& painter, Node* alone = nullptr)
{
    paint(painter, alone);
    // The first pass finds out which pictures are needed; once they are loaded, a second one shows
    // them in this same frame.
    if (Picture::loadMissing(painter)) paint(painter, alone);
    painter.draw();
}

void draw()
{
    // The flag is set before the drawing, so a change made during it leads to another frame.
    if (!painter() || std::exchange(Stage::untouched, true)) return; // the window still shows it
    render(*painter());
    SDL_RenderPresent(painter()->renderer());
}

void hide(bool hidden)
{
    // Asked twice for the same state, the game gets its answer only once.
    if (hidden == !animating) return;
    animating = !hidden;
    if (hidden) touches::cancelAll();
    const auto& answer = hidden ? theEvents.background : theEvents.foreground;
    if (answer) answer();
}

void advance(float seconds, bool draws)
{
    scheduler::step(seconds);
    // The game's time scale applies to actions; slides and fades between scenes keep to real time.
    Stage::stepActions(seconds * scheduler::timeScale());
    slide(seconds);
    fade(seconds);
    switchScenes();
    // After the switch, when the scene that left no longer counts as a user of its pictures.
    if (std::exchange(dropPictures, false)) Picture::dropUnused();
    Stage::runBeforeDraw();
    sight::look();
    if (draws) draw();
}

}

bool open(const std::string& title, int width, int height, bool hidden)
{
    return window::open(title, width, height, hidden);
}

void close()
{
    touches::cancelAll();
    for (const auto& scene : Stack(scenes)) {
        // Scenes that lie under the running one have left the stage before and only need the
        // cleanup.
        if (scene->onStage()) {
            Stage::exiting(*scene);
            Stage::exit(*scene);
        }
        scene->cleanup();
    }
    leaving = nullptr;
    dissolved = dissolveSeconds;
    // Also drops what the exit handlers above may have asked for.
    wanted.reset();
    scenes.clear();
    std::exchange(Stage::removed, {});
    window::close();
    Stage::untouched = false;
}

void run()
{
    running = true;
    double last = scheduler::realTime();
    while (running) {
        window::hear();
        const double now = scheduler::realTime();
        frame(float(now - last));
        last = now;
        // Where the display doesn't hold the frames back, this does.
        const double spent = scheduler::realTime() - now, wanted = animating ? 1 / 60.0 : 0.1;
        // Where a frame took 4 ms of its 16.7, this waits 12. Without animation there are about
        // ten rounds a second. Less than a millisecond isn't worth a wait, as SDL_Delay counts
        // whole ones.
        if (spent < wanted - 0.001) SDL_Delay(unsigned((wanted - spent) * 1000));
    }
    // The game is told first, while scenes, network and sound are still there.
    if (theEvents.ending) theEvents.ending();
    http::shutDown();
    audio::shutDown();
    close();
}

void stop() { running = false; }

void frame(float seconds, bool draws)
{
    // Posted work runs even while the animation is stopped.
    scheduler::runPosted();
    if (animating) advance(std::min(seconds, longestFrame), draws);
    // The list is moved out before its nodes are destroyed, so a destructor that adds to it meets
    // a fresh one.
    std::exchange(Stage::removed, {});
}

void runScene(Ref<Scene> scene) { want({std::move(scene)}); }

void pushScene(Ref<Scene> scene, bool slide)
{
    auto next = stack();
    next.push_back(std::move(scene));
    want(std::move(next), slide);
}

void popScene()
{
    auto next = stack();
    // The last scene can't be popped, which keeps the stack from becoming empty.
    if (next.size() < 2) return;
    next.pop_back();
    want(std::move(next));
}

void popToRootScene()
{
    if (!stack().empty()) want({stack().front()});
}

void replaceScene(Ref<Scene> scene)
{
    auto next = stack();
    if (next.empty()) next.emplace_back();
    next.back() = std::move(scene);
    want(std::move(next));
}

Scene* runningScene() { return stack().empty() ? nullptr : stack().back().get(); }
bool isSwitching() { return leaving || (wanted && (scenes.empty() || wanted->back() != scenes.back())); }

void dissolve()
{
    // At 0 a picture has already been kept and not begun to fade; a second call leaves that one in
    // place.
    if (!painter() || leaving || dissolved == 0) return;
    painter()->keep();
    dissolved = 0;
}

void stopAnimation() { hide(true); }
void startAnimation() { hide(false); }
void dropUnusedPictures() { dropPictures = true; }
Events& events() { return theEvents; }

Photo photo(Node* node)
{
    if (!painter()) return {};
    render(*painter(), node);
    // The single node was painted in place of the stage, so the next frame has to draw the stage
    // again.
    if (node) Stage::untouched = false;
    const Rect stage = window::fromStage().around(designSize());
    // SDL counts rows from the top, the stage from the bottom: in a window 1080 high, a stage that
    // ends at 1040 begins at row 40.
    const SDL_Rect area{int(stage.x), int(frameSize().height - stage.top()), int(stage.width),
                        int(stage.height)};
    Photo photo{area.w, area.h, std::vector<uint8_t>(size_t(area.w) * area.h * 3)};
    const int result = SDL_RenderReadPixels(painter()->renderer(), &area, SDL_PIXELFORMAT_RGB24,
                                            photo.pixels.data(), area.w * 3);
    return result == 0 ? photo : Photo{};
}

bool savePicture(const std::string& file, Node* node)
{
    Photo taken = photo(node);
    if (taken.pixels.empty()) return false;
    // The surface borrows the pixels of `taken` and doesn't copy them, so `taken` has to outlive
    // it.
    SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormatFrom(taken.pixels.data(), taken.width, taken.height,
                                                              24, taken.width * 3, SDL_PIXELFORMAT_RGB24);
    constexpr int quality = 85;
    const bool saved = (file.ends_with(".jpg") ? IMG_SaveJPG(surface, file.c_str(), quality)
                                               : IMG_SavePNG(surface, file.c_str())) == 0;
    SDL_FreeSurface(surface);
    return saved;
}

}
