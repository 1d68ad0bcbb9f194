#pragma once

#include "ui-framework/animation/UIAnimBase.h"

#include <vector>

// A glow that flares up, with an optional flash and delayed copies. Hiding is immediate.
class UIAnimGlowBurst final : public UIAnimBase {
public:
    struct Settings {
        UIAnimBase::Settings anim;
        Ref<SceneObject> primary;
        float primaryDelay = 0;
        Ref<SceneObject> secondary;  // a flash that doesn't fade out
        float secondaryDelay = 0.1f, secondaryFadeIn = 0.15f;
        bool disableOnComplete = true;  // each one at its own end
        float fadeIn = 0.15f, wait = 0.35f, fadeOut = 0.2f;
        AnimationCurve scaleX{{{0, 0.9f}, {1, 1}}}, scaleY{{{0, 0.9f}, {1, 1}}};
        int burstCount = 0;
        float burstDelay = 0.1f;  // between two copies
    };
    explicit UIAnimGlowBurst(Settings settings) : UIAnimBase(settings.anim), _settings(std::move(settings)) {}

    void Show() override;
    void Hide() override;
    void SetHiddenState() override;
    void SetVisibleState() override;
    float ShowDuration() const override;

    void OnCreate() override;
    void OnDisable() override;
    void OnDestroy() override;

private:
    struct Glow {
        AnimatedPart part;
        float start;
        bool fadesOut = true;
    };
    void Insert(const Sequence& tweens, const Glow& glow) const;
    void SetScale(const Glow& glow, float time) const;
    void PutAway(const Glow& glow) const;
    void PutAllAway() const;

    Settings _settings;
    std::vector<Glow> _glows;  // the primary first, then the flash and the copies
};
