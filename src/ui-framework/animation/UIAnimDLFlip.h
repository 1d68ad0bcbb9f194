#pragma once

#include "ui-framework/animation/UIAnimBase.h"

#include <array>
#include <functional>

// The faces of a card of the daily login.
enum class DLFace { Claimed, CurrentDay, NextDay, Default };

// Flips a card around its vertical axis to another face, whose animations play once it has turned. Begins
// with the first active face.
class UIAnimDLFlip final : public UIAnimBase {
public:
    struct Settings {
        UIAnimBase::Settings anim{.autoShowOnEnable = false, .useUnscaledTime = true};
        std::array<Ref<SceneObject>, 4> faces;  // by DLFace
        float seconds = 0.5f, lift = 40;
        AnimationCurve turnCurve = AnimationCurve::EaseInOut(), liftCurve = AnimationCurve::EaseInOut();
        AnimationCurve popCurve{{{0, 1}, {0.5f, 1.12f}, {1, 1}}};  // its size
        std::function<void()> reveal{};                            // throws particles
        float revealDelay = 0.1f;                                  // after the flip
    };
    explicit UIAnimDLFlip(Settings settings) : UIAnimBase(settings.anim), _settings(std::move(settings)) {}

    DLFace CurrentFace() const { return _face; }
    // Without an animation. Ends a running flip.
    void SetFace(DLFace face);
    // Completes with the flip. Does nothing if the card already shows this face or is turning.
    Task<> FlipToAsync(DLFace face, CancellationToken token = {});
    void FlipTo(DLFace face) { FlipToAsync(face).Forget(); }

    void Show() override;
    void SetVisibleState() override;
    float ShowDuration() const override { return InitialDelay() + _settings.seconds; }

    void OnCreate() override;
    void OnDisable() override;

private:
    void ShowFace(DLFace face);
    void Turn(float part);

    Settings _settings;
    AnimatedPart _card;
    DLFace _face{}, _target{};
};
