#pragma once

#include "engine/core/Kept.h"
#include "engine/core/Task.h"
#include "liveops/features/FeatureIds.h"
#include "screens/home/LobbyIconsView.h"
#include "ui-framework/navigation/ViewEntry.h"

class BeginnerBonusService;
class ITexts;
class Navigation;

inline constexpr const char* BeginnerBonusViewId = "beginner_bonus";
ViewEntry BeginnerBonusPopup();  // takes a BeginnerBonusState

// The home screen icon, shown until the bonus is collected.
class BeginnerBonusLobbyFeature final : public ILobbyFeature, public Kept {
public:
    BeginnerBonusLobbyFeature(BeginnerBonusService& bonus, Navigation& navigation, ITexts& texts)
        : _bonus(bonus), _navigation(navigation), _texts(texts) {}

    FeatureId Id() const override { return FeatureIds::BeginnerBonus; }
    Sprite Icon() const override { return "home/icon_bonus"; }
    LobbyIconState GetState() const override;
    void Open() override;

    // Whether the popup should open by itself: once after the start and once after the win, if configured.
    bool WantsToOpen() const;
    // Opens the popup if it wants to. Completes when it is closed.
    Task<> OpenByItself(CancellationToken token);

private:
    bool HasNewWin() const;

    BeginnerBonusService& _bonus;
    Navigation& _navigation;
    ITexts& _texts;
};
