#pragma once

#include "generals/data/GerLook.h"

#include "engine/nodes/Sprite.h"
#include "engine/nodes/View.h"

class List;

// A general in a small square, where places of the lineup and of aid stand side by side.
class ZR_NodeGerAid : public View
{
public:
    struct Marks {
        bool fights = false, helps = false;
        bool isChosen = false;
        bool isActive = false; // see LieutenantData
    };
    // Without `touched` he lets touches through.
    ZR_NodeGerAid(const GerLook& general, Marks marks, std::function<void()> touched = {});
};

// The squares beside them: room for one more, and a place that a higher level of the lord opens.
Ref<Node> freePlace(std::function<void()> touched);
Ref<Node> lockedPlace(int level);
// A place of aid where nobody is, from 0: either of those, or one that offers to open for reputation.
Ref<Node> freePlaceOfAid(int place, std::function<void()> touched);

// Squares in a strip: four are in sight. Whoever is chosen comes into sight then.
void showStrip(List& strip, int count, int chosen, const std::function<Ref<Node>(int index)>& makeSquare);
void turnStrip(List& strip, int way);                       // 1 to the next four, -1 back
void showArrows(List& strip, Ref<Node> back, Ref<Node> on); // each while there is more on its side
