#include "engine/Director.h"

#include "engine/Audio.h"
#include "engine/EditBox.h"
#include "engine/Http.h"
#include "engine/Label.h"
#include "engine/Log.h"
#include "engine/Painter.h"
#include "engine/Picture.h"
#include "engine/Scheduler.h"
#include "engine/Stage.h"

#include <SDL_image.h>

#include <malloc.h>
#include <memory>

namespace director {
namespace {

constexpr float slideSeconds = 0.2f;

SDL_Window* window = nullptr;
std::unique_ptr<Painter> thePainter;
Size design{320, 568};
constexpr Size withoutWindow{640, 1136};
Size pixels = withoutWindow;
bool running = false;
bool animating = true;
bool dropPictures = false;
Events theEvents;

std::vector<Ref<Scene>> scenes; // the last one runs
std::vector<Ref<Scene>> wanted; // the stack as it shall be after this frame
bool switchDue = false;
bool slideWanted = false;
Ref<Scene> leaving; // stands still while the next one slides over it
float slid = 0;

// From the stage's points to the window's pixels, the stage in the middle.
Transform view()
{
    const float scale = pixelsPerPoint();
    return {scale, 0, 0, scale, (pixels.width - design.width * scale) / 2,
            (pixels.height - design.height * scale) / 2};
}

Point toStage(int x, int y)
{
    int width = 1, height = 1;
    SDL_GetWindowSize(window, &width, &height);
    return view().inverse()({x * pixels.width / width, pixels.height - y * pixels.height / height});
}

// A scene that is about to go gets no more timers and actions.
void setAsleep(Node& node, bool asleep)
{
    node.asleep = asleep;
    for (const auto& child : node.children()) setAsleep(*child, asleep);
}

void wantStack(std::vector<Ref<Scene>> stack, bool slide = false)
{
    if (!scenes.empty()) {
        const bool leaves = stack.back() != scenes.back();
        if (leaves) touches::cancelAll();
        setAsleep(*scenes.back(), leaves);
    }
    wanted = std::move(stack);
    slideWanted = slide;
    switchDue = true;
}

const std::vector<Ref<Scene>>& stack() { return switchDue ? wanted : scenes; }

void switchScenes()
{
    if (!switchDue) return;
    switchDue = false;
    const Ref<Scene> from = scenes.empty() ? nullptr : scenes.back();
    const auto before = std::exchange(scenes, std::move(wanted));
    const Ref<Scene> to = scenes.back();
    if (from != to) {
        if (from) {
            Stage::exiting(*from);
            Stage::exit(*from);
        }
        Stage::enter(*to);
        Stage::untouched = false;
        leaving = slideWanted ? from : nullptr;
        slid = 0;
        if (!leaving) Stage::entered(*to);
    }
    for (const auto& scene : before)
        if (!std::ranges::count(scenes, scene)) scene->cleanup();
}

void slide(float seconds)
{
    if (!leaving) return;
    slid += seconds;
    Stage::untouched = false;
    if (slid < slideSeconds) return;
    leaving = nullptr;
    if (!scenes.empty()) Stage::entered(*scenes.back());
}

// The stage, or one node alone.
void paint(Painter& painter, Node* alone)
{
    painter.begin(pixels);
    const Transform toPixels = view();
    painter.pushClip(toPixels.around(design));
    if (alone) alone->visit(painter, toPixels, 1);
    else if (leaving) leaving->visit(painter, toPixels, 1);
    if (!alone && !scenes.empty()) {
        const float shift = leaving ? design.width * (1 - slid / slideSeconds) : 0;
        scenes.back()->visit(painter, toPixels * Transform{1, 0, 0, 1, shift, 0}, 1);
    }
    painter.popClip();
}

void render(Painter& painter, Node* alone = nullptr)
{
    paint(painter, alone);
    if (Picture::loadMissing(painter)) paint(painter, alone);
    painter.draw();
}

void draw()
{
    if (!thePainter || std::exchange(Stage::untouched, true)) return; // the window still shows it
    render(*thePainter);
    SDL_RenderPresent(thePainter->renderer());
}

void resized()
{
    int width = 0, height = 0;
    SDL_GetRendererOutputSize(thePainter->renderer(), &width, &height);
    if (pixels == Size{float(width), float(height)}) return;
    pixels = {float(width), float(height)};
    thePainter->forgetTextures(); // glyphs are drawn at real pixels
}

void hide(bool hidden)
{
    if (hidden == !animating) return;
    animating = !hidden;
    if (hidden) touches::cancelAll();
    const auto& answer = hidden ? theEvents.background : theEvents.foreground;
    if (answer) answer();
}

void advance(float seconds, bool draws)
{
    scheduler::step(seconds);
    Stage::stepActions(std::min(seconds, 0.1f) * scheduler::timeScale());
    slide(std::min(seconds, 0.1f));
    switchScenes();
    if (std::exchange(dropPictures, false)) Picture::dropUnused();
    Stage::runBeforeDraw();
    if (draws) draw();
}

void handle(const SDL_Event& event)
{
    switch (event.type) {
    case SDL_QUIT: stop(); break;
    case SDL_WINDOWEVENT:
        switch (event.window.event) {
        case SDL_WINDOWEVENT_SIZE_CHANGED: resized(); break;
        case SDL_WINDOWEVENT_MINIMIZED:
        case SDL_WINDOWEVENT_HIDDEN: hide(true); break;
        case SDL_WINDOWEVENT_RESTORED:
        case SDL_WINDOWEVENT_SHOWN: hide(false); break;
        case SDL_WINDOWEVENT_EXPOSED: Stage::untouched = false; break;
        }
        break;
    case SDL_RENDER_DEVICE_RESET:
    case SDL_RENDER_TARGETS_RESET:
        thePainter->forgetTextures();
        if (theEvents.contextLost) theEvents.contextLost();
        break;
    case SDL_MOUSEBUTTONDOWN:
        if (event.button.which != SDL_TOUCH_MOUSEID && event.button.button == SDL_BUTTON_LEFT)
            touches::began(0, toStage(event.button.x, event.button.y));
        break;
    case SDL_MOUSEMOTION:
        if (event.motion.which != SDL_TOUCH_MOUSEID && event.motion.state & SDL_BUTTON_LMASK)
            touches::moved(0, toStage(event.motion.x, event.motion.y));
        break;
    case SDL_MOUSEBUTTONUP:
        if (event.button.which != SDL_TOUCH_MOUSEID && event.button.button == SDL_BUTTON_LEFT)
            touches::ended(0, toStage(event.button.x, event.button.y));
        break;
    case SDL_FINGERDOWN:
    case SDL_FINGERMOTION:
    case SDL_FINGERUP: {
        int width = 1, height = 1;
        SDL_GetWindowSize(window, &width, &height);
        const Point where = toStage(int(event.tfinger.x * width), int(event.tfinger.y * height));
        const int id = 1 + static_cast<int>(event.tfinger.fingerId % 1000);
        if (event.type == SDL_FINGERDOWN) touches::began(id, where);
        else if (event.type == SDL_FINGERUP) touches::ended(id, where);
        else touches::moved(id, where);
        break;
    }
    case SDL_TEXTINPUT: keyboard::type(event.text.text); break;
    case SDL_KEYDOWN:
        switch (event.key.keysym.sym) {
        case SDLK_BACKSPACE: keyboard::erase(); break;
        case SDLK_DELETE:
            if (keyboard::moveCaret(1)) keyboard::erase();
            break;
        case SDLK_LEFT: keyboard::moveCaret(-1); break;
        case SDLK_RIGHT: keyboard::moveCaret(1); break;
        case SDLK_HOME: keyboard::moveCaret(-100000); break;
        case SDLK_END: keyboard::moveCaret(100000); break;
        case SDLK_TAB: keyboard::goOn(); break;
        case SDLK_RETURN:
        case SDLK_KP_ENTER: keyboard::type("\n"); break;
        case SDLK_v:
            if (event.key.keysym.mod & KMOD_CTRL) {
                char* text = SDL_GetClipboardText();
                keyboard::type(text);
                SDL_free(text);
            }
            break;
        }
        break;
    }
}

}

bool open(const std::string& title, int width, int height, bool hidden)
{
    // Whatever is as large as a picture goes back to the system as soon as nobody needs it. Otherwise every thread that
    // has read some keeps the room for them.
    mallopt(M_MMAP_THRESHOLD, 256 * 1024);
    if (hidden) SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen,dummy");
    SDL_SetHint(SDL_HINT_IME_SHOW_UI, "1");
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) {
        logError("no display: {}", SDL_GetError());
        return false;
    }
    if (width == 0 || height == 0) {
        SDL_Rect room{0, 0, 720, 1280};
        SDL_GetDisplayUsableBounds(0, &room);
        height = std::min(room.h, room.w * 16 / 9);
        width = height * 9 / 16;
    }
    window = SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width, height,
                              SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
    SDL_Renderer* renderer =
        window ? SDL_CreateRenderer(window, -1, hidden ? 0 : SDL_RENDERER_PRESENTVSYNC) : nullptr;
    if (!renderer) {
        logError("no window: {}", SDL_GetError());
        close();
        return false;
    }
    SDL_StopTextInput();
    thePainter = std::make_unique<Painter>(renderer);
    int w = width, h = height;
    SDL_GetRendererOutputSize(renderer, &w, &h);
    pixels = {float(w), float(h)};
    return true;
}

void close()
{
    touches::cancelAll();
    for (const auto& scene : std::vector(scenes)) {
        if (scene->onStage()) {
            Stage::exiting(*scene);
            Stage::exit(*scene);
        }
        scene->cleanup();
    }
    switchDue = false;
    leaving = nullptr;
    wanted.clear();
    scenes.clear();
    std::exchange(Stage::removed, {});
    if (thePainter) {
        SDL_Renderer* renderer = thePainter->renderer();
        thePainter.reset();
        SDL_DestroyRenderer(renderer);
    }
    if (window) SDL_DestroyWindow(std::exchange(window, nullptr));
    pixels = withoutWindow;
    Stage::untouched = false;
}

void run()
{
    running = true;
    double last = scheduler::realTime();
    while (running) {
        SDL_Event event;
        while (SDL_PollEvent(&event)) handle(event);
        const double now = scheduler::realTime();
        frame(static_cast<float>(now - last));
        last = now;
        // Where the display doesn't hold the frames back, this does.
        const double spent = scheduler::realTime() - now, wanted = animating ? 1 / 60.0 : 0.1;
        if (spent < wanted - 0.001) SDL_Delay(static_cast<unsigned>((wanted - spent) * 1000));
    }
    if (theEvents.ending) theEvents.ending();
    http::shutDown();
    audio::shutDown();
    close();
}

void stop() { running = false; }

void frame(float seconds, bool draws)
{
    scheduler::runPosted();
    if (animating) advance(seconds, draws);
    std::exchange(Stage::removed, {});
}

void setDesignSize(Size size)
{
    design = size;
    Stage::untouched = false;
}
Size designSize() { return design; }
Size frameSize() { return pixels; }
float pixelsPerPoint() { return std::min(pixels.width / design.width, pixels.height / design.height); }
float pointsPerInch() { return 160 / pixelsPerPoint(); }

void runScene(Scene* scene) { wantStack({scene}); }

void pushScene(Scene* scene, bool slide)
{
    auto next = stack();
    next.push_back(scene);
    wantStack(std::move(next), slide);
}

void popScene()
{
    auto next = stack();
    if (next.size() < 2) return;
    next.pop_back();
    wantStack(std::move(next));
}

void popToRootScene()
{
    if (!stack().empty()) wantStack({stack().front()});
}

void replaceScene(Scene* scene)
{
    auto next = stack();
    if (next.empty()) next.emplace_back();
    next.back() = scene;
    wantStack(std::move(next));
}

Scene* runningScene() { return stack().empty() ? nullptr : stack().back().get(); }
bool isSwitching() { return leaving || (switchDue && (scenes.empty() || wanted.back() != scenes.back())); }

void stopAnimation() { hide(true); }
void startAnimation() { hide(false); }
void dropUnusedPictures() { dropPictures = true; }
Events& events() { return theEvents; }

void setTypingPlace(const Rect& stage)
{
    if (!window) return;
    int width = 1, height = 1;
    SDL_GetWindowSize(window, &width, &height);
    const Rect place = view().around(stage);
    const float x = width / pixels.width, y = height / pixels.height;
    const SDL_Rect area{int(place.x * x), int((pixels.height - place.top()) * y), int(place.width * x),
                        int(place.height * y)};
    SDL_SetTextInputRect(&area);
}

Painter* painter() { return thePainter.get(); }

Photo photo(Node* node)
{
    if (!thePainter) return {};
    render(*thePainter, node);
    if (node) Stage::untouched = false;
    const Rect stage = view().around(design);
    const SDL_Rect area{int(stage.x), int(pixels.height - stage.top()), int(stage.width), int(stage.height)};
    Photo photo{area.w, area.h, std::vector<uint8_t>(size_t(area.w) * area.h * 3)};
    const int result = SDL_RenderReadPixels(thePainter->renderer(), &area, SDL_PIXELFORMAT_RGB24,
                                            photo.pixels.data(), area.w * 3);
    return result == 0 ? photo : Photo{};
}

bool savePicture(const std::string& file, Node* node)
{
    Photo taken = photo(node);
    if (taken.pixels.empty()) return false;
    SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormatFrom(taken.pixels.data(), taken.width, taken.height, 24,
                                                              taken.width * 3, SDL_PIXELFORMAT_RGB24);
    const bool saved = IMG_SavePNG(surface, file.c_str()) == 0;
    SDL_FreeSurface(surface);
    return saved;
}

}
