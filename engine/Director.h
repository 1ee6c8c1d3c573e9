#pragma once

#include "engine/nodes/Node.h"

#include <functional>
#include <string>

class Painter;

// The window, the frames and the scenes. Without a window (tests) everything runs but the drawing.
namespace director {

// Pictures and text have two pixels a point, whatever the window's size.
constexpr float contentScale = 2;

// A window of this many pixels, or as large as the display fits when 0; `hidden` draws without a display.
bool open(const std::string& title, int width = 0, int height = 0, bool hidden = false);
void close();
void run(); // until the window closes or stop()
void stop();
void frame(float seconds, bool draws = true); // one frame, this long after the last

// How many points the stage has. All of it is shown, with bars where the window has another shape.
void setDesignSize(Size size);
Size designSize();
Size frameSize(); // the window, in pixels
float pixelsPerPoint();
float pointsPerInch(); // on the display that the player touches

// Scenes. Several calls in one handler make one switch, after the frame's timers and actions; the running scene
// is the incoming one from the call on.
void runScene(Ref<Scene> scene); // the first, or in place of all
void pushScene(Ref<Scene> scene, bool slide = false);
void popScene();
void popToRootScene();
void replaceScene(Ref<Scene> scene);
Scene* runningScene();
bool isSwitching(); // also while a scene slides in

// What is seen now fades over what comes next. That is there at once, and can be touched.
void dissolve();

void stopAnimation(); // background
void startAnimation();

// After the next switch of scenes, if one is due: what no node shows any more is forgotten.
void dropUnusedPictures();

// The game's answers to what happens to the window.
struct Events {
    std::function<void()> background, foreground, contextLost, ending;
};
Events& events();

// Where input methods show what they offer for the letters typed.
void setTypingPlace(const Rect& stage);

Painter* painter();
// The stage as it is, or one node alone: three bytes a pixel, from the top.
struct Photo {
    int width = 0, height = 0;
    std::vector<uint8_t> pixels;
};
Photo photo(Node* node = nullptr);
bool savePicture(const std::string& file, Node* node = nullptr); // as x.png or x.jpg

}
