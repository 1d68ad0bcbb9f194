#pragma once

#include "engine/core/Ease.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "engine/ui/Image.h"
#include "ui-framework/navigation/View.h"

// The card of an open popup. Only the topmost card is visible; covered ones fade out until it closes. The
// screen behind stays evenly dimmed while one card replaces another.
class StackedCard final : public Component, public IViewTransition {
public:
    struct Settings {
        Ref<Image> dim;  // doesn't fade with its card
    };
    explicit StackedCard(Settings settings) : _settings(std::move(settings)) {}

    void PlayIn() override;
    Task<> PlayOut() override;
    void OnLateUpdate() override { ShareDarkness(); }

private:
    static void ShowTopmost();
    static void ShareDarkness();
    int Order() const;
    void SetCovered(bool isCovered);
    void DarkenTo(float darkness, float seconds, Ease ease);

    Settings _settings;
    bool _isCovered = false, _isLeaving = false;
    float _darkness = 0;  // how far it dims everything below, from 0 to 1
};
