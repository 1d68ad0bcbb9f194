#pragma once

#include "engine/draw/Color.h"
#include "engine/scene/Ref.h"
#include "engine/ui/UIRect.h"
#include "framework/config/IConfigProvider.h"
#include "framework/time/DateTime.h"
#include "liveops/features/FeatureIds.h"
#include "screens/home/LobbyIconsView.h"
#include "ui-framework/navigation/ViewEntry.h"

class AdsManager;
class CoffeeBreakService;
class GameScreens;
class Image;
struct CoffeeBreakConfig;

inline constexpr const char* CoffeeEarnViewId = "coffee_earn";
inline constexpr const char* CoffeeBreakViewId = "coffee_break";
ViewEntry CoffeeEarnPopup();   // offers an ad for the next coffees
ViewEntry CoffeeBreakPopup();  // shows the time left of a break

// A glass cup with a "no ads" sign.
struct CoffeeCup {
    Ref<SceneObject> object;
    Ref<Image> coffee;

    void SetFilled(float part) const;
};
// Background of a cup in a panel.
inline constexpr Color CoffeeDisc = Rgb(0xE6EBFA);
CoffeeCup AddCoffeeCup(SceneObject& parent, UIRect::Settings place, bool isFull);

// "29:59", or "1:05:09" from one hour up.
std::string CountdownText(TimeSpan left);

// The home screen icon, with the fill level of the cup or the time left of a break.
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
