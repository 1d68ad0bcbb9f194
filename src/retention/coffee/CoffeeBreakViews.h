#pragma once

#include "engine/draw/Color.h"
#include "engine/scene/Ref.h"
#include "engine/ui/UIRect.h"
#include "framework/config/IConfigProvider.h"
#include "framework/time/DateTime.h"
#include "liveops/features/FeatureIds.h"
#include "screens/home/LobbyIcons.h"
#include "ui-framework/navigation/ViewEntry.h"

class AdsManager;
class CoffeeBreakService;
class GameScreens;
class Image;
struct CoffeeBreakConfig;

inline constexpr const char* CoffeeEarnViewId = "coffee_earn";
inline constexpr const char* CoffeeBreakViewId = "coffee_break";
ViewEntry CoffeeEarnPopup();   // an ad for the next coffees
ViewEntry CoffeeBreakPopup();  // how long the break that runs will last

// A glass cup with the sign that it keeps ads away.
struct CoffeeCup {
    Ref<SceneObject> object;
    Ref<Image> coffee;

    void SetFilled(float part) const;
};
// The ground that it stands on in a panel.
inline constexpr Color CoffeeDisc = Rgb(0xE6EBFA);
CoffeeCup AddCoffeeCup(SceneObject& parent, UIRect::Settings place, bool isFull);

// "29:59", and from an hour on "1:05:09".
std::string CountdownText(TimeSpan left);

// The icon on the home screen: how full the cup is, or how long the break lasts.
class CoffeeBreakLobbyFeature final : public ILobbyFeature {
public:
    CoffeeBreakLobbyFeature(CoffeeBreakService& coffee, IConfigProvider<CoffeeBreakConfig>& config,
                            AdsManager& ads, GameScreens& screens);

    FeatureId Id() const override { return FeatureIds::CoffeeBreak; }
    Sprite Icon() const override { return "home/icon_coffee"; }
    LobbyIconState GetState() const override;
    std::optional<RewardContainerType> Receives() const override { return RewardContainerType::CoffeeCup; }
    void Open() override;

private:
    CoffeeBreakService& _coffee;
    IConfigProvider<CoffeeBreakConfig>& _config;
    AdsManager& _ads;
    GameScreens& _screens;
};
