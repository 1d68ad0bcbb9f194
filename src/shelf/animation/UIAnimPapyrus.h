/*
 * Declares a scroll animation whose look is set by durations and curves in its settings. The
 * curves give absolute values over the normalized time of their phase: a share of the open width
 * for opening and closing, a scale for growing and shrinking. The parts are wrapped in OnCreate()
 * and moved by the const helpers, which the sequences of Show() and Hide() are made of.
 */
#pragma once

#include "engine/draw/ParticleSystem.h"
#include "ui-framework/animation/UIAnimBase.h"

#include <vector>

// A scroll grows, unrolls to its full width and fades in its children one after another. Hide() plays this in
// reverse.
class UIAnimPapyrus final : public UIAnimBase {
public:
    struct Settings {
        UIAnimBase::Settings anim;
        Ref<SceneObject> papyrus;
        std::vector<Ref<SceneObject>> children;  // a missing one still takes its delay
        Ref<ParticleSystem> bounceEffect;
        float closedWidth = 60, openWidth = 986;

        float openSeconds = 0.45f, openFadeSeconds = 0.2f;
        AnimationCurve openCurve{{{0, 0}, {0.65f, 1.05f}, {1, 1}}};
        float closeSeconds = 0.32f, closeFadeSeconds = 0.18f;
        // Must start at 1 and end at 0, as it is played forwards. It first widens the scroll a
        // little, to 1.05 at a fifth of the time.
        AnimationCurve closeCurve{{{0, 1}, {0.2f, 1.05f}, {1, 0}}};
        float childInSeconds = 0.18f, childOutSeconds = 0.12f, childDelay = 0.05f;
        float growSeconds = 0.25f, shrinkSeconds = 0.2f;
        AnimationCurve growCurve{{{0, 0}, {0.65f, 1.05f}, {1, 1}}};
        AnimationCurve shrinkCurve{{{0, 1}, {0.2f, 1.05f}, {1, 0}}};
    };
    // The base is initialized first, so it reads `settings.anim` before the settings are moved.
    explicit UIAnimPapyrus(Settings settings) : UIAnimBase(settings.anim), _settings(std::move(settings)) {}

    void Show() override;
    void Hide() override;
    void SetHiddenState() override;
    void SetVisibleState() override;
    float ShowDuration() const override;
    float HideDuration() const override;

    void OnCreate() override;

private:
    void SetOpen(float share) const;
    void FadeChildren(const Sequence& tweens, float at, float opacity, float seconds) const;
    void Bounce() const;
    // The time from the start of a hide until the last child has faded, when the scroll starts to
    // close.
    float ChildrenGoneAfter() const;
    Tween Unroll(const AnimationCurve& curve, float seconds) const;
    Tween Grow(const AnimationCurve& curve, float seconds) const;

    Settings _settings;
    AnimatedPart _papyrus;
    std::vector<AnimatedPart> _children;
};
