/*
 * Simulates small flying pictures in a tick for each frame and draws them as fading quads. The
 * constructor starts the tick through restart(), step() ages, moves, removes and adds particles,
 * and draw() only reads what step() left. Once emission is over and the last particle has gone,
 * the tick stops itself, and restart() is needed to set it going again.
 */
#include "engine/nodes/Particles.h"

#include "engine/drawing/Painter.h"
#include "engine/nodes/Stage.h"

#include <numbers>
#include <random>

namespace {
float random(float from, float to)
{
    // Seeded by default, so the sequence is the same in every run.
    static std::minstd_rand generator;
    return std::uniform_real_distribution(from, to)(generator);
}
}

Particles::Particles(std::string_view picture, Manner manner)
    : m_picture(Picture::named(picture)), m_manner(manner)
{
    restart();
}

void Particles::restart()
{
    m_emitting = true;
    m_time = m_due = 0;
    m_particles.reserve(size_t(m_manner.amount) + 2); // none of them asks for memory in flight
    everyFrame("particles", [this](float seconds) { step(seconds); });
}

void Particles::stopEmitting() { m_emitting = false; }

void Particles::step(float seconds)
{
    // The clock stands still too, so the duration counts only time in which the node and all above
    // it are visible.
    for (const Node* node = this; node; node = node->parent())
        if (!node->visible()) return; // they wait, and the screen stays as it is
    m_time += seconds;
    if (m_manner.duration > 0 && m_time > m_manner.duration) m_emitting = false;
    for (auto& particle : m_particles) {
        particle.age += seconds;
        particle.speed.y -= m_manner.gravity * seconds;
        particle.position = particle.position + particle.speed * seconds;
        particle.angle += particle.spin * seconds;
    }
    std::erase_if(m_particles, [this](auto& particle) { return particle.age >= m_manner.life; });
    // The fraction carries over: 20 alive for 1 second give a third of a particle in a sixtieth of
    // a second, so one comes about every third frame.
    if (m_emitting) m_due += seconds * m_manner.amount / m_manner.life;
    for (; m_due >= 1; --m_due) {
        const float angle =
            (m_manner.angle + random(-m_manner.spread, m_manner.spread)) * std::numbers::pi_v<float> / 180;
        const float speed = m_manner.speed * random(0.7f, 1.3f);
        m_particles.push_back({{random(0, size().width), random(0, size().height)},
                               {std::cos(angle) * speed, std::sin(angle) * speed},
                               0,
                               m_manner.spin != 0 ? random(0, 360) : 0,
                               random(-m_manner.spin, m_manner.spin)});
    }
    // Asks for a new picture by this flag alone and leaves Stage::seen as it is, since sparks
    // don't count there.
    Stage::untouched = false;
    if (!isActive()) stop("particles");
}

void Particles::draw(Painter& painter, const Transform& world, float opacity)
{
    if (!m_picture || m_particles.empty()) return;
    const Region& region = m_picture->region(painter);
    const Size size = m_picture->size();
    for (const auto& particle : m_particles) {
        // From 0 to below 1, as step() removes what has reached its life. With scales 1 and 0, a
        // particle halfway through is half as large and half as opaque.
        const float age = particle.age / m_manner.life;
        const float scale = m_manner.startScale + (m_manner.endScale - m_manner.startScale) * age;
        const float angle = m_manner.turns ? std::atan2(particle.speed.y, particle.speed.x)
                                           : particle.angle * std::numbers::pi_v<float> / 180;
        const float cosine = std::cos(angle) * scale, sine = std::sin(angle) * scale;
        const Transform own{cosine, sine, -sine, cosine, particle.position.x, particle.position.y};
        // The rectangle starts at minus half the size, so turning and scaling happen around the
        // middle.
        painter.quad(region, world * own, {-size.width / 2, -size.height / 2, size.width, size.height},
                     color(), opacity * (1 - age), m_manner.additive);
    }
}
