#pragma once

#include "engine/core/AnimationCurve.h"
#include "engine/draw/Gradient.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/Sprite.h"

#include <vector>

#include <glm/vec2.hpp>

// A number drawn by chance for every particle.
struct Range {
    float from, to;

    constexpr Range(float value) : from(value), to(value) {}
    constexpr Range(float from, float to) : from(from), to(to) {}
};

// Throws sprites about, seen or not: the game waits for some of them to end. Switching it off ends it.
class ParticleSystem final : public Renderer {
public:
    struct Burst {
        float time = 0;
        int count = 1;
    };
    enum class Shape { Point, Circle, Ring, Box };

    // Lengths are in world units, angles in degrees, times in seconds.
    struct Settings {
        std::vector<Sprite> sprites;  // each particle takes one of them
        bool playOnEnable = true;
        bool looping = false;
        float duration = 1;  // of the emission
        float startDelay = 0;
        float rate = 0;  // particles a second
        std::vector<Burst> bursts;

        Shape shape = Shape::Point;
        glm::vec2 shapeSize{0};   // radius in x, or half the box
        Range direction{0, 360};  // counter-clockwise from the right; shapes that have a middle: from there
        bool followsObject = false;  // particles already thrown move with the object

        Range lifetime = 1;
        Range speed = 1;
        Range size = 0.2f;  // of the longer side
        glm::vec2 stretch{1};
        Range rotation{0};
        Range spin{0};  // degrees a second
        glm::vec2 gravity{0};
        float drag = 0;  // share of the speed lost in a second

        Gradient startColor;  // each particle takes one colour of it, by chance
        Gradient colorOverLife;
        AnimationCurve sizeOverLife;  // a factor; none: it keeps its size

        Blend blend = Blend::Normal;
        SortingLayer layer = SortingLayer::Default;
        int order = 0;
    };
    explicit ParticleSystem(Settings settings);

    // Begins anew with the start delay; particles that are still there stay. With all systems below it.
    void Play();
    // Throws no more; what is in the air ends by itself. With all systems below it.
    void Stop();
    // Takes away what is in the air. With all systems below it.
    void Clear();
    // Still throwing, or something in the air, here or in a system below.
    bool IsAlive() const;
    bool IsPlaying() const { return _isPlaying; }
    int ParticleCount() const { return int(_particles.size()); }

    // For particles to come.
    const Settings& GetSettings() const { return _settings; }
    template <class Change>
    void Configure(Change change) {
        change(_settings);
    }

    void OnEnable() override;
    void OnUpdate() override;
    void OnDisable() override;
    void Draw(DrawList& list) const override;

private:
    struct Particle {
        glm::vec2 position, velocity;
        float rotation, spin;
        float size;
        float age, lifetime;
        Color color;
        Sprite sprite;
    };

    std::vector<ParticleSystem*> WithAllBelow() const;
    void Begin();
    void Age(float seconds);
    void ThrowFor(float seconds);
    void ThrowBetween(float from, float to);
    void ThrowOne();

    Settings _settings;
    std::vector<Particle> _particles;
    float _time = 0;
    float _owed = 0;  // the part of a particle that the rate has not yet filled
    bool _isPlaying = false;
};
