#pragma once

#include "ui/ZR_LayerWindow.h"

// Only tests use this one. A row that is pressed as a whole, in a list that lets go of the finger when it moves on.
class ZR_TableCell : public ZR_LayerWindow
{
public:
    ZR_TableCell()
    {
        touch.enabled = true;
        touchRole = TouchRole::Press;
    }

    bool checkInTouch(Point where) const // its edges belong to it
    {
        const Point own = ownPoint(where);
        return own.x >= 0 && own.x <= size().width && own.y >= 0 && own.y <= size().height;
    }

protected:
    virtual void activate() {} // pressed and let go
    virtual void selected() {}
    virtual void unselected() {}

private:
    bool touchBegan(const Touch&) override
    {
        selected();
        return true;
    }
    void touchEnded(const Touch& finger) override
    {
        unselected();
        if (checkInTouch(finger.position)) activate();
    }
    void touchCancelled(const Touch&) override { unselected(); }
};
