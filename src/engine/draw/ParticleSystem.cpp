/*
 * Simulates and draws short-lived sprites. Each update first ages and moves the existing
 * particles, then advances the emission clock and throws new ones from bursts and the steady rate.
 * Particles are stored either in the object's space or, converted once when thrown, in world
 * space; Age, ThrowOne and Draw must agree on this choice. Play, Stop, Clear and IsAlive cover the
 * systems below as well, whereas enabling and updating concern a single system.
 */
#include "engine/draw/ParticleSystem.h"

#include "engine/core/Clock.h"
#include "engine/core/Random.h"
#include "engine/draw/SpriteShape.h"
#include "engine/scene/SceneObject.h"

#include <algorithm>
#include <cmath>

// Replaces a duration of 0, which would skip all bursts.
constexpr float ShortestDuration = 0.001f;

static float Drawn(const Range& range) {
    return Random::Get().Float(range.from, range.to);
}

static glm::vec2 Direction(float degrees) {
    return {std::cos(glm::radians(degrees)), std::sin(glm::radians(degrees))};
}

ParticleSystem::ParticleSystem(Settings settings)
    : Renderer({settings.layer, settings.order}, White), _settings(std::move(settings)) {}

std::vector<ParticleSystem*> ParticleSystem::WithAllBelow() const {
    return Object().FindAllBelow<ParticleSystem>(true);
}

void ParticleSystem::Play() {
    for (ParticleSystem* system : WithAllBelow()) system->Begin();
}

void ParticleSystem::Begin() {
    // The clock starts below zero, and ThrowBetween emits nothing until it has passed zero.
    _time = -_settings.startDelay;
    _owed = 0;
    _isPlaying = true;
}

void ParticleSystem::Stop() {
    for (ParticleSystem* system : WithAllBelow()) system->_isPlaying = false;
}

void ParticleSystem::Clear() {
    for (ParticleSystem* system : WithAllBelow()) {
        system->_particles.clear();
        system->Changed();
    }
}

bool ParticleSystem::IsAlive() const {
    return std::ranges::any_of(WithAllBelow(), [](const ParticleSystem* system) {
        // Inactive systems don't count, as one that isn't updated would never finish.
        return system->IsActive() && (system->_isPlaying || !system->_particles.empty());
    });
}

void ParticleSystem::OnEnable() {
    Renderer::OnEnable();
    if (_settings.playOnEnable) Begin();
}

void ParticleSystem::OnDisable() {
    Renderer::OnDisable();
    _isPlaying = false;
    _particles.clear();
}

void ParticleSystem::OnUpdate() {
    if (!_isPlaying && _particles.empty()) return;
    const float seconds = float(Clock::Get().DeltaTime());
    // Ageing comes first, so new particles are drawn at their starting point with age 0.
    Age(seconds);
    if (_isPlaying) ThrowFor(seconds);
    Changed();
}

void ParticleSystem::Age(float seconds) {
    std::erase_if(_particles,
                  [seconds](Particle& particle) { return (particle.age += seconds) >= particle.lifetime; });
    // In world space gravity scales with the object: on a canvas, world units are pixels.
    const glm::vec2 gravity =
        _settings.gravity * (_settings.followsObject ? 1 : std::abs(Object().WorldScale().y));
    // The power makes drag independent of the frame rate: with a drag of 0.5, two steps of half a
    // second keep 0.71 each, together 0.5. The limit of 1 prevents a negative base.
    const float kept = std::pow(1 - std::min(_settings.drag, 1.0f), seconds);
    for (Particle& particle : _particles) {
        particle.velocity = particle.velocity * kept + gravity * seconds;
        particle.position += particle.velocity * seconds;
        particle.rotation += particle.spin * seconds;
    }
}

void ParticleSystem::ThrowFor(float seconds) {
    const float duration = std::max(_settings.duration, ShortestDuration);
    const float before = _time;
    _time += seconds;
    ThrowBetween(before, std::min(_time, duration));
    // Repeats for a frame longer than a whole cycle, so no bursts are lost. With a duration of 1,
    // a step of 0.3 from 0.9 covers 0.9 to 1 and then 0 to 0.2.
    while (_settings.looping && _time >= duration) {
        _time -= duration;
        ThrowBetween(0, std::min(_time, duration));
    }
    if (_time >= duration) _isPlaying = false;
}

void ParticleSystem::ThrowBetween(float from, float to) {
    if (to <= 0) return;
    // The start is included and the end is not, so a burst on the border of two frames is thrown
    // once.
    for (const Burst& burst : _settings.bursts)
        if (burst.time >= from && burst.time < to)
            for (int i = 0; i < burst.count; ++i) ThrowOne();
    // The remainder is carried over: at a rate of 10, a step of 0.25 seconds owes 2.5 particles,
    // throws two and keeps 0.5. Time before zero belongs to the start delay and earns nothing.
    for (_owed += (to - std::max(from, 0.0f)) * _settings.rate; _owed >= 1; --_owed) ThrowOne();
}

void ParticleSystem::ThrowOne() {
    // The same angle serves for place and velocity, which makes circles and rings emit outwards.
    const float angle = Drawn(_settings.direction);
    glm::vec2 place{0};
    switch (_settings.shape) {
        case Shape::Point:
            break;
        case Shape::Circle:
            // The root spreads particles evenly over the area: a quarter of them land within half
            // the radius, which encloses a quarter of the circle.
            place = Direction(angle) * _settings.shapeSize.x * std::sqrt(Drawn({0, 1}));
            break;
        case Shape::Ring:
            place = Direction(angle) * _settings.shapeSize.x;
            break;
        case Shape::Box:
            place = glm::vec2(Drawn({-1, 1}), Drawn({-1, 1})) * _settings.shapeSize;
            break;
    }
    Particle particle{
        .position = place,
        .velocity = Direction(angle) * Drawn(_settings.speed),
        .rotation = Drawn(_settings.rotation),
        .spin = Drawn(_settings.spin),
        .size = Drawn(_settings.size),
        .age = 0,
        .lifetime = Drawn(_settings.lifetime),
        .color = _settings.startColor.At(Drawn({0, 1})),
        .sprite = {},
    };
    if (!_settings.sprites.empty()) particle.sprite = Random::Get().Pick(_settings.sprites);
    // From here on the particle is independent of the object, so later movement of the object
    // doesn't drag it along.
    if (!_settings.followsObject) {
        const WorldPose& pose = Object().GetWorldPose();
        particle.position = glm::vec2(pose.position) + pose.axes * particle.position;
        particle.velocity = pose.axes * particle.velocity;
        particle.size *= std::abs(Object().WorldScale().x);
    }
    _particles.push_back(particle);
}

void ParticleSystem::Draw(DrawList& list) const {
    const Placement space = _settings.followsObject ? list.PlacementOf(Object()) : list.PlacementOfWorld();
    Paint paint = GetPaint(_settings.blend);
    for (const Particle& particle : _particles) {
        const float time = particle.age / particle.lifetime;
        paint.tint = Tint() * particle.color * _settings.colorOverLife.At(time);
        list.SetPaint(paint);

        const glm::vec2 art = particle.sprite.Size();
        const float growth = _settings.sizeOverLife.Length() > 0 ? _settings.sizeOverLife.At(time) : 1;
        // Scales the longer side to the particle's size: art of 200 by 100 at size 0.2 becomes 0.2
        // by 0.1, before growth and stretch. The lower limit of 1 avoids a division by zero.
        const glm::vec2 size =
            art / std::max({art.x, art.y, 1.0f}) * particle.size * growth * _settings.stretch;
        const glm::vec2 along = Direction(particle.rotation);
        // The second axis is the first turned by 90 degrees counter-clockwise, so the sprite is
        // rotated without being skewed or mirrored.
        SpriteShape{.sprite = particle.sprite, .size = size}.Draw(
            list, space * Placement{{along, glm::vec2(-along.y, along.x)}, particle.position});
    }
}
