#pragma once

#include "liveops/features/FeatureIds.h"
#include "screens/home/LobbyIconsView.h"
#include "ui-framework/navigation/ViewEntry.h"

class DailyRewardService;
class GameScreens;

inline constexpr const char* PackRewardViewId = "pack_reward";
ViewEntry DailyRewardPopup();  // has two variants

// The home screen icon, with a badge until the first gift is taken.
class DailyRewardLobbyFeature final : public ILobbyFeature {
public:
    DailyRewardLobbyFeature(DailyRewardService& pack, GameScreens& screens);

    FeatureId Id() const override { return FeatureIds::DailyReward; }
    Sprite Icon() const override { return "home/icon_pack"; }
    LobbyIconState GetState() const override;
    void Open() override;

private:
    DailyRewardService& _pack;
    GameScreens& _screens;
};
