#pragma once

#include "engine/core/AnimationCurve.h"
#include "engine/draw/Gradient.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/Sprite.h"

#include <vector>

#include <glm/vec2.hpp>

// The limits of a value that is drawn at random for each particle.
struct Range {
    float from, to;

    constexpr Range(float value) : from(value), to(value) {}
    constexpr Range(float from, float to) : from(from), to(to) {}
};

// Emits sprites, even while invisible, as game logic waits for some effects. Disabling removes all particles.
class ParticleSystem final : public Renderer {
public:
    struct Burst {
        float time = 0;
        int count = 1;
    };
    enum class Shape { Point, Circle, Ring, Box };

    // Lengths are in world units, angles in degrees, times in seconds.
    struct Settings {
        std::vector<Sprite> sprites;  // one is picked at random for each particle
        bool playOnEnable = true;
        bool looping = false;
        float duration = 1;  // of the emission
        float startDelay = 0;
        float rate = 0;  // particles a second
        std::vector<Burst> bursts;

        Shape shape = Shape::Point;
        glm::vec2 shapeSize{0};      // the radius in x, or half the size of the box
        Range direction{0, 360};     // counter-clockwise from the right; circles and rings emit outwards
        bool followsObject = false;  // existing particles move with the object

        Range lifetime = 1;
        Range speed = 1;
        Range size = 0.2f;  // of the longer side
        glm::vec2 stretch{1};
        Range rotation{0};
        Range spin{0};  // degrees a second
        glm::vec2 gravity{0};
        float drag = 0;  // share of the speed lost in a second

        Gradient startColor;  // sampled at random for each particle
        Gradient colorOverLife;
        AnimationCurve sizeOverLife;  // a factor; empty: constant

        Blend blend = Blend::Normal;
        SortingLayer layer = SortingLayer::Default;
        int order = 0;
    };
    explicit ParticleSystem(Settings settings);

    // Restarts the emission with its start delay; existing particles stay. Like Stop, Clear and IsAlive it
    // includes all systems below.
    void Play();
    // Stops the emission; existing particles live on.
    void Stop();
    // Removes existing particles without stopping the emission.
    void Clear();
    // Whether any system is emitting or has particles left.
    bool IsAlive() const;
    bool IsPlaying() const { return _isPlaying; }
    int ParticleCount() const { return int(_particles.size()); }

    const Settings& GetSettings() const { return _settings; }
    // Start values affect new particles only; gravity, drag and changes over life also existing ones.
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
    float _owed = 0;  // fraction of the next particle that the rate has accumulated
    bool _isPlaying = false;
};
