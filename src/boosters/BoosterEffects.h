#pragma once

#include "boosters/BoosterTargets.h"
#include "engine/core/Task.h"
#include "engine/core/Tween.h"
#include "engine/draw/Color.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"

class LineRenderer;
class ParticleSystem;
class SoundService;

// The tools of the boosters on the board, at places in the world. Each destroys its object when it has
// finished, or is destroyed with the board before that.

// A magnet above the tapped cell, which pulls one ball after the other into the piece.
class MagnetView final : public Component {
public:
    struct Settings {
        glm::vec2 cell;
        Color glow;
    };
    explicit MagnetView(Settings settings) : _settings(settings) {}

    // From the magnet's creation until the ball with this index leaves.
    static float LaunchSeconds(std::size_t ball);

    Task<> Pull(BoosterTargets::Balls balls);
    // The magnet leaves early; its balls fly on.
    void Dismiss() { _isDismissed = true; }

    void OnCreate() override;

private:
    Task<> Fly(std::shared_ptr<BallInFlight> flight, float delay);

    Settings _settings;
    Ref<SceneObject> _body;
    bool _isDismissed = false;
};

// Two claws that grab a ball, carry it over its cell and drop it.
class HookView final : public Component {
public:
    struct Settings {
        Color glow;
        std::function<void()> takeOut;  // of HookedBall
    };
    explicit HookView(Settings settings) : _settings(std::move(settings)) {}

    Task<> Fetch(std::shared_ptr<BallInFlight> flight);
    // Takes the ball out of its dispenser, which otherwise happens when the claws have closed.
    void TakeOut();
    // The hook drops its ball, which then goes to its cell by itself, and leaves.
    void Dismiss();

    void OnCreate() override;

private:
    Tween TurnClaws(float degrees, float seconds, Ease ease);
    float SecondsTo(glm::vec2 place, float speed) const;
    Tween Move(glm::vec2 place, float speed, Ease ease);
    void Drop();

    Settings _settings;
    Ref<SceneObject> _left, _right;
    Ref<ParticleSystem> _sparks;
    std::shared_ptr<BallInFlight> _flight;  // until the ball is dropped
    float _angle = 0;
};

// A blaster that charges beside its target, then shoots at it.
class BlasterView final : public Component {
public:
    // The offset from the target, which the settings may mirror on either axis.
    static constexpr glm::vec2 Place{1.2f, 1.6f};

    struct Settings {
        glm::vec2 target;
        bool isOnLeft, isBelow;
    };
    explicit BlasterView(Settings settings) : _settings(settings) {}

    // Completes when the blaster can shoot.
    Task<> Charge();
    // The ray hits at once; the task completes with the end of the animation.
    Task<> Shoot();

    void Inject(Resolver& services) override;
    void OnCreate() override;

private:
    void PlaySound(const char* name);

    Settings _settings;
    SoundService* _sounds = nullptr;
    Ref<SceneObject> _body;
    Ref<LineRenderer> _ray, _core;
};
