#pragma once

#include "rewards/views/ChestView.h"
#include "ui-framework/animation/UIAnimBase.h"

// Opens a chest: it rocks, then its lid springs up. Hiding closes it at once. On an object above the chest,
// it also opens it on a ChestStage.
class UIAnimChestAnimator final : public UIAnimBase, public IChestOpenAnimation {
public:
    struct Settings {
        UIAnimBase::Settings anim{.autoShowOnEnable = false};
        Ref<ChestView> chest;
        float revealSeconds = 1.05f;  // until its contents appear
        float openSeconds = 1.92f;    // in total
        bool beamAboveChest = true;
    };
    explicit UIAnimChestAnimator(Settings settings)
        : UIAnimBase(settings.anim), _settings(std::move(settings)) {}

    float OpenRevealTime() const { return InitialDelay() + _settings.revealSeconds; }
    bool PlaysAnticipation() const override { return true; }
    bool BeamAboveChest() const override { return _settings.beamAboveChest; }
    Task<> Brace(CancellationToken token) override;
    Task<> Open(CancellationToken token) override;

    void Show() override;
    void Hide() override;
    void SetHiddenState() override;
    void SetVisibleState() override;
    float ShowDuration() const override { return InitialDelay() + _settings.openSeconds; }

private:
    Settings _settings;
};
