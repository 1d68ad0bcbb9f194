#pragma once

#include "boosters/BoosterTargets.h"
#include "engine/core/Task.h"
#include "engine/core/Tween.h"
#include "engine/draw/Color.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"

class LineRenderer;
class SoundService;

// The tools as one sees them on the board. Each has an object of its own, which it takes away when it has
// done; when the board ends, it ends with it. All places are in the world.

// A magnet trembles over the tapped cell, and one ball after the other flies into the piece.
class MagnetView final : public Component {
public:
    struct Settings {
        glm::vec2 cell;
        Color glow;
    };
    explicit MagnetView(Settings settings) : _settings(settings) {}

    Task<> Pull(BoosterTargets::Balls balls);

    void OnCreate() override;

private:
    Task<> Fly(std::shared_ptr<BallInFlight> flight, float delay);

    Settings _settings;
    Ref<SceneObject> _body;
};

// Two claws come down on a ball, carry it over its cell and let it fall.
class HookView final : public Component {
public:
    struct Settings {};
    explicit HookView(Settings) {}

    Task<> Fetch(std::shared_ptr<BallInFlight> flight);

    void OnCreate() override;

private:
    Tween TurnClaws(float degrees, float seconds, Ease ease);
    Tween Move(glm::vec2 place, float speed, Ease ease);

    Ref<SceneObject> _left, _right;
    float _angle = 0;
};

// Charges beside its target, and shoots.
class BlasterView final : public Component {
public:
    // Where it stands, from its target: to the upper right, unless the settings say otherwise.
    static constexpr glm::vec2 Place{1.2f, 1.6f};

    struct Settings {
        glm::vec2 target;
        bool isOnLeft, isBelow;
    };
    explicit BlasterView(Settings settings) : _settings(settings) {}

    // It can shoot when this is over.
    Task<> Charge();
    // The ray strikes at once.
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
