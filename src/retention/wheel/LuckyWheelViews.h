#pragma once

#include "screens/home/LobbyIcons.h"
#include "ui-framework/navigation/ViewEntry.h"

class GameScreens;
class LuckyWheelService;

ViewEntry LuckyWheelPopup();  // "lucky_wheel"

// The icon on the home screen. A free spin is news.
class LuckyWheelLobbyFeature final : public ILobbyFeature {
public:
    LuckyWheelLobbyFeature(LuckyWheelService& wheel, GameScreens& screens);

    FeatureId Id() const override { return FeatureId("LuckyWheel"); }
    Sprite Icon() const override { return "home/icon_wheel"; }
    LobbyIconState GetState() const override;
    void Open() override;

private:
    LuckyWheelService& _wheel;
    GameScreens& _screens;
};
