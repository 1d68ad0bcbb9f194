#pragma once

#include "engine/core/Task.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"

#include <array>

class AudioManager;
class HapticsEffectPlayer;

// The three stars of a won level, which drop into place one after another.
class WinStars final : public Component {
public:
    static constexpr float Pause = 0.1f;  // before each

    struct Settings {
        std::array<Ref<SceneObject>, 3> stars;
    };
    explicit WinStars(Settings settings) : _settings(std::move(settings)) {}

    // `star` counts from 0.
    Task<> Appear(int star, CancellationToken token);

    void Inject(Resolver& from) override;

private:
    Settings _settings;
    AudioManager* _audio = nullptr;
    HapticsEffectPlayer* _haptics = nullptr;
};

// Placed above the middle of the screen.
WinStars& AddWinStars(SceneObject& screen);
