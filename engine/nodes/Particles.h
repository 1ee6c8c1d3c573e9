#pragma once

#include "engine/nodes/Sprite.h"

// Sparks, petals, smoke: small pictures that rise from the node's rectangle, fly and fade.
class Particles : public Node
{
public:
    struct Manner {
        float amount = 20;  // alive at once
        float life = 1;     // seconds that each lives
        float duration = 0; // seconds that new ones come; 0 = endless
        float speed = 40;   // points a second
        float angle = 90;   // of flight, counted from the right, counterclockwise
        float spread = 30;  // how far the angle strays to either side
        float gravity = 0;  // points a second, faster every second
        float startScale = 1, endScale = 0;
        float spin = 0;     // degrees a second at most, either way, from any angle
        bool turns = false; // the picture's right side leads the flight
        bool additive = true;
    };
    Particles() = default;
    Particles(std::string_view picture, Manner manner);

    void restart();
    void stopEmitting(); // living ones end
    bool isActive() const { return m_emitting || !m_particles.empty(); }

    void draw(Painter& painter, const Transform& world, float opacity) override;

private:
    struct Particle {
        Point position, speed;
        float age, angle, spin; // degrees, counterclockwise
    };
    void step(float seconds);

    Ref<Picture> m_picture;
    Manner m_manner;
    std::vector<Particle> m_particles;
    float m_due = 0, m_time = 0;
    bool m_emitting = false;
};
