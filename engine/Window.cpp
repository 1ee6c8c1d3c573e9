/*
 * Opens the SDL window with its renderer and painter, and passes SDL's events on to touches, the
 * keyboard and the director. Three measures meet here: the system's window units, the renderer's
 * pixels, and the points of the stage, which count upwards from below. fromStage() ties points to
 * pixels, and its inverse places mouse and fingers. `pixels` follows the renderer on each change
 * of size, and a change drops what was drawn for the old one.
 */
#include "engine/Window.h"

#include "engine/Director.h"
#include "engine/Log.h"
#include "engine/drawing/Painter.h"
#include "engine/nodes/EditBox.h"
#include "engine/nodes/Stage.h"

#include <malloc.h>

namespace window {
namespace {

SDL_Window* window = nullptr;
std::unique_ptr<Painter> painter;
// Keeps the scale usable with no window open: over a stage of 320 by 568 it gives 2 pixels to a
// point.
constexpr Size withoutWindow{640, 1136};
Size pixels = withoutWindow;
Size stage{320, 568};

// In the units that the system counts the window in; on some displays they are larger than pixels.
Size systemSize()
{
    // Not 0, because callers divide by these.
    int width = 1, height = 1;
    SDL_GetWindowSize(window, &width, &height);
    return {float(width), float(height)};
}

// From shares of the window, counted from its upper left corner, to points of the stage.
Point toStage(float x, float y) { return fromStage().inverse()({x * pixels.width, (1 - y) * pixels.height}); }

Size rendererSize()
{
    int width = 0, height = 0;
    SDL_GetRendererOutputSize(painter->renderer(), &width, &height);
    return {float(width), float(height)};
}

// The textures are lost, or drawn for another size.
void drawAnew()
{
    painter->forgetTextures();
    painter->dropKept();
}

void resized()
{
    // The event may come without a change in pixels; the textures are then still good.
    if (pixels == rendererSize()) return;
    pixels = rendererSize();
    drawAnew();
}

void hear(const SDL_WindowEvent& event)
{
    switch (event.event) {
    case SDL_WINDOWEVENT_SIZE_CHANGED: resized(); break;
    case SDL_WINDOWEVENT_MINIMIZED:
    case SDL_WINDOWEVENT_HIDDEN: director::stopAnimation(); break;
    case SDL_WINDOWEVENT_RESTORED:
    case SDL_WINDOWEVENT_SHOWN: director::startAnimation(); break;
    case SDL_WINDOWEVENT_EXPOSED: Stage::untouched = false; break;
    }
}

void hearKey(const SDL_Keysym& key)
{
    constexpr int farAway = 100000;
    switch (key.sym) {
    case SDLK_BACKSPACE: keyboard::erase(); break;
    case SDLK_DELETE:
        // Steps over the next character and erases backwards. Where the caret can't move, nothing
        // is erased.
        if (keyboard::moveCaret(1)) keyboard::erase();
        break;
    case SDLK_LEFT: keyboard::moveCaret(-1); break;
    case SDLK_RIGHT: keyboard::moveCaret(1); break;
    case SDLK_HOME: keyboard::moveCaret(-farAway); break;
    case SDLK_END: keyboard::moveCaret(farAway); break;
    case SDLK_TAB: keyboard::goOn(); break;
    case SDLK_RETURN:
    case SDLK_KP_ENTER: keyboard::type("\n"); break;
    case SDLK_v:
        if (key.mod & KMOD_CTRL) {
            char* text = SDL_GetClipboardText();
            keyboard::type(text);
            SDL_free(text);
        }
        break;
    }
}

void hear(const SDL_Event& event)
{
    // SDL gives the mouse in window units, but fingers as shares of the window already.
    const auto mouse = [](auto& where) {
        const Size size = systemSize();
        return toStage(float(where.x) / size.width, float(where.y) / size.height);
    };
    const auto finger = [&] { return toStage(event.tfinger.x, event.tfinger.y); };
    // Fingers get 1 to 1000, as 0 is the mouse: SDL's finger 2003 becomes 4.
    const auto fingerId = [&] { return 1 + int(event.tfinger.fingerId % 1000); };
    const auto isPress = [&] {
        // SDL also reports touches as a mouse of this id. Without the test a finger would press
        // twice, once as itself and once as finger 0.
        return event.button.which != SDL_TOUCH_MOUSEID && event.button.button == SDL_BUTTON_LEFT;
    };
    switch (event.type) {
    case SDL_QUIT: director::stop(); break;
    case SDL_WINDOWEVENT: hear(event.window); break;
    case SDL_RENDER_DEVICE_RESET:
    case SDL_RENDER_TARGETS_RESET:
        drawAnew();
        if (const auto& lost = director::events().contextLost) lost();
        break;
    case SDL_MOUSEBUTTONDOWN:
        if (isPress()) touches::began(0, mouse(event.button));
        break;
    case SDL_MOUSEMOTION:
        if (event.motion.which != SDL_TOUCH_MOUSEID && event.motion.state & SDL_BUTTON_LMASK)
            touches::moved(0, mouse(event.motion));
        break;
    case SDL_MOUSEBUTTONUP:
        if (isPress()) touches::ended(0, mouse(event.button));
        break;
    case SDL_FINGERDOWN: touches::began(fingerId(), finger()); break;
    case SDL_FINGERMOTION: touches::moved(fingerId(), finger()); break;
    case SDL_FINGERUP: touches::ended(fingerId(), finger()); break;
    case SDL_TEXTINPUT: keyboard::type(event.text.text); break;
    case SDL_KEYDOWN: hearKey(event.key.keysym); break;
    }
}

}

bool open(const std::string& title, int width, int height, bool hidden)
{
    // Whatever is as large as a picture goes back to the system as soon as nobody needs it. Otherwise every thread
    // that has read some keeps the room for them.
    mallopt(M_MMAP_THRESHOLD, 256 * 1024);
    // Hints for the video driver must be set before the video system starts.
    if (hidden) SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen,dummy");
    SDL_SetHint(SDL_HINT_IME_SHOW_UI, "1");
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) {
        logError("no display: {}", SDL_GetError());
        return false;
    }
    // Without a size, the window is the largest of 9:16 that fits the first display: room of 1920
    // by 1040 gives 585 by 1040. If the display can't be asked, `room` stays as it is set here.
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
        // The window may exist although its renderer failed.
        close();
        return false;
    }
    SDL_StopTextInput();
    // Must come before rendererSize(), which asks the painter for the renderer.
    painter = std::make_unique<Painter>(renderer);
    pixels = rendererSize();
    return true;
}

// The painter goes before the renderer that it draws with, and the window last. Each is emptied as
// it goes, so a second call does nothing more, and a half-opened window can be closed too.
void close()
{
    if (painter) {
        SDL_Renderer* renderer = painter->renderer();
        painter.reset();
        SDL_DestroyRenderer(renderer);
    }
    if (window) SDL_DestroyWindow(std::exchange(window, nullptr));
    pixels = withoutWindow;
}

void hear()
{
    SDL_Event event;
    while (SDL_PollEvent(&event)) hear(event);
}

// The stage is centred, with equal margins on both sides. For 320 by 568 points in 800 by 1136
// pixels the scale is 2, `left` is 80 and `below` is 0.
Transform fromStage()
{
    const float scale = director::pixelsPerPoint();
    const float left = (pixels.width - stage.width * scale) / 2;
    const float below = (pixels.height - stage.height * scale) / 2;
    return {scale, 0, 0, scale, left, below};
}

}

// What the game asks about the window.
namespace director {

void setDesignSize(Size size)
{
    window::stage = size;
    Stage::untouched = false;
}
Size designSize() { return window::stage; }
Size frameSize() { return window::pixels; }
float pixelsPerPoint()
{
    // The smaller ratio, so that the whole stage fits: of 2.5 across and 2 upwards it takes 2.
    return std::min(window::pixels.width / window::stage.width, window::pixels.height / window::stage.height);
}
float pointsPerInch() { return 160 / pixelsPerPoint(); }
Painter* painter() { return window::painter.get(); }

void setTypingPlace(const Rect& stage)
{
    if (!window::window) return;
    const Rect place = window::fromStage().around(stage);
    const float x = window::systemSize().width / frameSize().width,
                y = window::systemSize().height / frameSize().height;
    // SDL wants window units counted from the top. In a frame 1136 pixels high, a place whose top
    // is at 1000 starts 136 pixels down, which is 68 units where a unit is 2 pixels.
    const SDL_Rect area{int(place.x * x), int((frameSize().height - place.top()) * y), int(place.width * x),
                        int(place.height * y)};
    SDL_SetTextInputRect(&area);
}

}
