/*
 * Draws the coffee cup, formats the time left, and provides the popup and the home icon of a
 * running break. The popup and the icon read CoffeeBreakService each time they refresh and keep no
 * copy of its state. The popup asks once a second and closes itself when the break is over, while
 * the icon is refreshed by the service's three events.
 */
#include "retention/coffee/CoffeeBreakViews.h"

#include "SharedCode/Configs/FeaturesConfig.h"
#include "ads-analytics/AdsManager.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Button.h"
#include "retention/coffee/CoffeeBreakService.h"
#include "screens/GameScreens.h"
#include "ui-framework/kit/Kit.h"

#include <algorithm>

constexpr float SteamRise = 0.02f, SteamSeconds = 2.8f;
// Vertical range of the coffee in the sprite, from its lower edge.
constexpr float CupBottom = 50 / 256.0f, CupRim = 184 / 256.0f;

// Maps 0 to 1 onto the visible part of the sprite: 0.5 shows 117/256 of its height. Values outside
// that range are clamped, so the coffee stays within the glass.
void CoffeeCup::SetFilled(float part) const {
    coffee->SetShown(CupBottom + (CupRim - CupBottom) * std::clamp(part, 0.0f, 1.0f));
}

// isFull only adds steam. The level of the coffee isn't set here, so a caller that wants a certain
// level must call SetFilled() on the result.
CoffeeCup AddCoffeeCup(SceneObject& parent, UIRect::Settings place, bool isFull) {
    SceneObject& cup = parent.AddChild("Cup");
    cup.Add<UIRect>(place);
    const float size = place.size.x;
    const auto filling = UIRect::Settings::Filling();
    if (isFull) {
        const auto steam = Kit::AddIcon(cup, "coffee/steam", filling);
        Kit::Hovers(steam->Object(), SteamRise * size, SteamSeconds);
    }
    // The coffee is added between the back and the front of the glass, so that it appears to be
    // inside. Keep this order of children.
    Kit::AddIcon(cup, "coffee/cup_back", filling);
    SceneObject& coffee = cup.AddChild("Coffee");
    coffee.Add<UIRect>(filling);
    const CoffeeCup parts{
        .object = cup,
        .coffee = coffee.Add<Image>(
            {.sprite = "coffee/cup_fill", .shownFrom = Image::ShownFrom::Bottom, .catchesTouches = false})};
    Kit::AddIcon(cup, "coffee/cup_front", filling);
    Kit::AddIcon(cup, "coffee/no_ads", Kit::Middle(glm::vec2(0.32f * size), {0.46f * size, 0.43f * size}));
    return parts;
}

std::string CountdownText(TimeSpan left) {
    // Rounds down to whole seconds, and a time that has already passed counts as 0. 3909 seconds
    // give 3909 / 60 % 60 = 5 minutes and 9 seconds, with 1 hour put in front: "1:05:09".
    const auto seconds = std::max(std::chrono::floor<std::chrono::seconds>(left).count(), std::int64_t(0));
    const std::string text = fmt::format("{:02}:{:02}", seconds / 60 % 60, seconds % 60);
    return seconds < 3600 ? text : fmt::format("{}:{}", seconds / 3600, text);
}

namespace {

struct Parts {
    Ref<UIText> time;
    Ref<Button> play, close;
};

Template MakePopup() {
    return {"CoffeeBreak", [](SceneObject& root) {
                SceneObject& card = Kit::AddCard(
                    root, {.title = "coffee.title", .size{900, 1080}, .up = 70, .isHeard = true});
                Kit::AddIcon(card, "hud/capsule", Kit::Down(370, {480, 480}), CoffeeDisc);
                AddCoffeeCup(card, Kit::Down(370, {370, 370}), true);
                Kit::AddText(card, "coffee.no_ads_for", Kit::Body.In(Kit::Quiet), Kit::Down(650, {780, 60}));
                root.Add<ViewOf<Parts>>({
                    .time = Kit::AddText(card, {}, Kit::Heading, Kit::Down(752, {780, 120})),
                    .play = Kit::AddButton(card, "home.play", Kit::Down(930, {600, 160})),
                    .close = Kit::AddCloseButton(card),
                });
            }};
}

class CoffeeBreakPresenter final : public PresenterBase<Parts> {
public:
    CoffeeBreakPresenter(ViewOf<Parts>& view, CoffeeBreakService& coffee, GameScreens& screens)
        : PresenterBase(view), _coffee(coffee), _screens(screens) {}

private:
    void OnInitialize() override {
        Listen(View().close->OnClicked, &CoffeeBreakPresenter::Close);
        Listen(View().play->OnClicked, [this] {
            Close();
            _screens.OnPlay();
        });
        CountDown().Forget();
    }

    // Asks whether the break is active before each new text, so the popup closes at once if it
    // opens without a break, and otherwise about a second after the end at the latest. Unscaled
    // time keeps it counting when game time is slowed or stopped.
    Task<> CountDown() {
        for (; _coffee.IsBreakActive(); co_await UnscaledSeconds(1, Token()))
            View().time->SetText(CountdownText(_coffee.BreakRemaining()));
        Close();
    }

    CoffeeBreakService& _coffee;
    GameScreens& _screens;
};

}  // namespace

ViewEntry CoffeeBreakPopup() {
    return MakeView<Parts, CoffeeBreakPresenter>(CoffeeBreakViewId, ViewKind::Popup, MakePopup());
}

CoffeeBreakLobbyFeature::CoffeeBreakLobbyFeature(CoffeeBreakService& coffee,
                                                 IConfigProvider<CoffeeBreakConfig>& config, AdsManager& ads,
                                                 GameScreens& screens)
    : _coffee(coffee), _config(config), _ads(ads), _screens(screens) {
    for (Event<>* event : {&coffee.OnCoffeesChanged, &coffee.OnBreakActivated, &coffee.OnBreakExpired})
        Listen(*event, [this] { OnChanged(); });
}

LobbyIconState CoffeeBreakLobbyFeature::GetState() const {
    const auto config = _config.GetConfig();
    // Checks the enabled flag of the configuration alone, not whether the feature is unlocked.
    if (!config || !config->enabled) return {.isShown = false};
    // A break takes precedence over the cup: the tag then shows the time left, and neither news
    // nor a fill level is set.
    if (_coffee.IsBreakActive())
        return {.corner = "coffee/no_ads", .tag = CountdownText(_coffee.BreakRemaining())};
    const int count = _coffee.CoffeeCount(), cupSize = _coffee.CupSize();
    // There is news only if a coffee may be earned now and an ad is ready. With 3 coffees in a cup
    // of 10, the tag is "3/10" and its filling 0.3.
    return {.hasNews = _coffee.CanEarn(CoffeeSource::Rewarded) && _ads.IsRewardedAdReady(),
            .tag = fmt::format("{}/{}", count, cupSize),
            .tagFilling = float(count) / float(cupSize)};
}

void CoffeeBreakLobbyFeature::Open() {
    _coffee.LogWidgetTapped("home");
    _screens.HandleCoffeeBreak();
}
