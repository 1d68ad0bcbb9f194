/*
 * Declares the wheel popup and its home screen entry, where the lobby reaches the feature through
 * ILobbyFeature for its id, icon, state and opening.
 */
#pragma once

#include "liveops/features/FeatureIds.h"
#include "screens/home/LobbyIconsView.h"
#include "ui-framework/navigation/ViewEntry.h"

class GameScreens;
class LuckyWheelService;

inline constexpr const char* LuckyWheelViewId = "lucky_wheel";
ViewEntry LuckyWheelPopup();

// The home screen icon, with a badge while a free spin is available.
class LuckyWheelLobbyFeature final : public ILobbyFeature {
public:
    LuckyWheelLobbyFeature(LuckyWheelService& wheel, GameScreens& screens);

    FeatureId Id() const override { return FeatureIds::LuckyWheel; }
    Sprite Icon() const override { return "home/icon_wheel"; }
    LobbyIconState GetState() const override;
    void Open() override;

private:
    // Neither object is owned here, so both must outlive the feature.
    LuckyWheelService& _wheel;
    GameScreens& _screens;
};
