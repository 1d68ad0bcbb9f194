#pragma once

#include "engine/scene/Component.h"
#include "engine/ui/ITouchTarget.h"
#include "framework/haptics/HapticsEffectPlayer.h"

// Triggers of a ConfiguredHapticEffect. They can be combined: OnClick | OnRelease.
enum class PlayType {
    OnEnable = 1,
    OnDisable = 2,
    OnClick = 4,  // on touch down, while the finger can feel it
    OnRelease = 8,
    OnPointerEnter = 16,
    OnPointerExit = 32,
};
constexpr PlayType operator|(PlayType a, PlayType b) {
    return PlayType(int(a) | int(b));
}

// Plays a haptic effect on events of its object, such as a press.
class ConfiguredHapticEffect final : public Component, public ITouchTarget {
public:
    struct Settings {
        HapticEffect effect;
        PlayType playType = PlayType::OnClick;
    };
    explicit ConfiguredHapticEffect(Settings settings) : _settings(std::move(settings)) {}

    void Play() { _player->Play(_settings.effect); }

    void Inject(Resolver& services) override;
    void OnEnable() override { PlayAt(PlayType::OnEnable); }
    void OnDisable() override { PlayAt(PlayType::OnDisable); }
    void OnPress(glm::vec2) override { PlayAt(PlayType::OnClick); }
    void OnRelease() override { PlayAt(PlayType::OnRelease); }
    void OnEnter() override { PlayAt(PlayType::OnPointerEnter); }
    void OnExit() override { PlayAt(PlayType::OnPointerExit); }

private:
    void PlayAt(PlayType moment);

    Settings _settings;
    HapticsEffectPlayer* _player = nullptr;
};
