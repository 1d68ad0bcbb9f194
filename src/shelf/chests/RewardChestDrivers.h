#pragma once

#include "engine/core/Task.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "engine/ui/UIRect.h"

#include <string>
#include <string_view>

class Animator;

// Plays the named clips of a chest.
class IRewardChestAnimationDriver {
public:
    virtual ~IRewardChestAnimationDriver() = default;
    // Starts the clip and completes after `seconds`, whatever the clip's own length and the game's time
    // scale.
    virtual Task<> PlayNamed(std::string clip, float seconds) = 0;
};

class RewardChestAnimatorDriver final : public Component, public IRewardChestAnimationDriver {
public:
    struct Settings {
        Ref<Animator> animator;
    };
    explicit RewardChestAnimatorDriver(Settings settings) : _animator(settings.animator) {}

    bool HasRuntimeAnimatorController() const;
    // Completes at once if there is nothing to play.
    Task<> PlayNamed(std::string clip, float seconds) override;

private:
    Ref<Animator> _animator;
};

// For a chest made of parts, whose armature is the Animator beside its ChestView. Clips whose names begin
// with "idle_" loop, all others play once.
class RewardChestSkeletalDriver final : public Component, public IRewardChestAnimationDriver {
public:
    // Activates the chest and everything above it.
    void EnsureArmatureActive();
    Task<> PlayNamed(std::string clip, float seconds) override;
};

// The driver of the chest below an object: a skeletal one, which is added if a chest with an armature has
// none; else the first one with clips; else the first one. Null if there is no chest to animate.
IRewardChestAnimationDriver* ChooseChestDriver(SceneObject& overlay);

// A step of a presentation: plays the clip, if there is a driver, and takes `seconds` in any case.
Task<> PlayDriverPhase(Ref<IRewardChestAnimationDriver> driver, std::string clip, float seconds,
                       CancellationToken token);

// A chest with the four clips that RewardAnimationProperties names.
SceneObject& AddAnimatedChest(SceneObject& parent, std::string_view kind, UIRect::Settings place);
