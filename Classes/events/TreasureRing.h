#pragma once

#include "events/data/ZR_KingTreasuresEventManager.h"

#include "engine/nodes/Particles.h"

class CPropBox;

// The ring of the emperor's treasure house, in which each search is seen: a light runs two or three times round and stops
// at what the lord has found, one thing after the other. Searches wait for one another.
class TreasureRing : public Node
{
public:
    TreasureRing(const std::array<Ref<Node>, 16>& places, Ref<Particles> sparks); // for what counts double
    ~TreasureRing() override; // who turns away from a search is told what it has found

    bool isSearching() const { return !m_found.empty(); }
    void showBoard(); // what lies there now
    void searchNext();
    void skip(); // tells at once what all of them have found

    std::function<void()> onChange; // the light sets out or rests

private:
    void runTo(const p_treaHouse_card& card);
    void runOn(int step, int steps);
    void stopAt(const p_treaHouse_card& card);
    void endSearch();
    void light(int place);
    void flyAway(const p_treaHouse_card& card);
    void tellFound(const std::vector<p_treaHouse_card>& found);

    std::array<Ref<Node>, 16> m_places;
    std::array<Ref<CPropBox>, 16> m_boxes;
    Ref<Particles> m_sparks;
    Ref<Node> m_light;

    std::vector<p_treaHouse_card> m_found; // by the search that is being shown
    size_t m_next = 0;                     // of them, where the light is running
    int m_lit = -1; // where it is; before the first search it stands before the first place
};

// How long the light stays at a place on its way of so many steps: it sets out slowly, rushes, and slows down for the last
// five. On the way from one find to the next it only rushes.
float secondsAt(int step, int steps, bool rushes);
