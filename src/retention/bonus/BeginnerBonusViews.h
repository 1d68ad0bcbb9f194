#pragma once

#include "engine/core/Kept.h"
#include "engine/core/Task.h"
#include "liveops/features/FeatureIds.h"
#include "screens/home/LobbyIcons.h"
#include "ui-framework/navigation/ViewEntry.h"

class BeginnerBonusService;
class Navigation;

inline constexpr const char* BeginnerBonusViewId = "beginner_bonus";
ViewEntry BeginnerBonusPopup();  // given a BeginnerBonusState

// The icon on the home screen. It is there while there is something to win or to collect.
class BeginnerBonusLobbyFeature final : public ILobbyFeature, public Kept {
public:
    BeginnerBonusLobbyFeature(BeginnerBonusService& bonus, Navigation& navigation)
        : _bonus(bonus), _navigation(navigation) {}

    FeatureId Id() const override { return FeatureIds::BeginnerBonus; }
    Sprite Icon() const override { return "home/icon_bonus"; }
    LobbyIconState GetState() const override;
    void Open() override;
    // By itself, once when the bonus has begun and once when it is won. Over when it is closed again.
    Task<> OpenIfNew(CancellationToken token);

private:
    BeginnerBonusService& _bonus;
    Navigation& _navigation;
};
