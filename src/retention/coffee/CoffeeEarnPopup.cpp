/*
 * Offers an ad for coffees and shows them landing in the cup. A tap on the watch button runs
 * Watch(), which lets the service show the ad and credit the coffees, then holds the meter at its
 * old amount until the reward animation has delivered them. If that filled the cup, a full-screen
 * celebration follows and closes the popup. While _isWatching is set, count events, the close
 * button and further taps are ignored, so that nothing disturbs this sequence.
 */
#include "ads-analytics/AdsManager.h"
#include "ads-analytics/ads/AdsService.h"
#include "engine/core/Attempt.h"
#include "engine/core/Clock.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/OpacityGroup.h"
#include "engine/ui/UITweens.h"
#include "framework/texts/LocalText.h"
#include "liveops/rewards/RewardService.h"
#include "retention/coffee/CoffeeBreakService.h"
#include "retention/coffee/CoffeeBreakViews.h"
#include "rewards/chests/ChestStage.h"
#include "rewards/counters/IRewardCounter.h"
#include "rewards/flights/RewardContainer.h"
#include "rewards/views/RewardCollectionContainer.h"
#include "screens/home/Wisdom.h"
#include "sound/AudioManager.h"
#include "ui-framework/kit/Kit.h"

#include <algorithm>

constexpr float FillSpeed = 0.5f;  // cups per second
constexpr float RewardSize = 204, RewardGap = 236;
constexpr float FullDelay = 0.35f, FullFadeSeconds = 0.3f, FullSeconds = 2;
constexpr float FullCupScale = 0.6f, FullCupSeconds = 0.5f, RimY = 330;
constexpr Color RaysColor{1, 1, 1, 0.2f}, GlowColor = Rgb(0xFFDF8C, 0.8f);

namespace {

// The cup with the bar below it. Coffees still in flight aren't shown yet.
class CoffeeMeterCountView final : public Component, public IRewardCounter {
public:
    struct Settings {
        CoffeeCup cup;
        Ref<Bar> bar;
        Ref<UIText> count;
    };
    explicit CoffeeMeterCountView(Settings settings) : _settings(std::move(settings)) {}

    // Drops any coffees still pending, so the text jumps to the new count at once. The bar and the
    // cup follow gradually in OnUpdate().
    void SetCount(int count, int cupSize) {
        _count = count;
        _cupSize = cupSize;
        _pending = 0;
        Show();
    }
    // Keeps showing the current amount until the coffees land.
    void Await(int count) {
        // Must be read before _count changes, since Displayed() depends on it. With 3 shown and a
        // new count of 5, _pending becomes 2 and the meter stays at 3.
        const int shown = Displayed();
        _count = std::min(count, _cupSize);
        _pending = std::max(_count - shown, 0);
    }
    // Skips the gradual filling, so that the popup opens with the right level and doesn't fill up
    // from empty.
    void JumpToCount() { SetFilled(Part()); }

    void BeginCollect(int total) override {
        // While _count fits in the cup, _count - Displayed() equals _pending, so total can't hide
        // more than Await() held back: with a count of 5 and 2 pending, a total of 4 still leaves
        // 2.
        _pending = std::max(_pending, std::min(total, _count - Displayed()));
        Show();
    }
    void AddChunk(int amount) override {
        // Stops at 0, so chunks that add up to more than was pending can't push the display above
        // _count.
        _pending = std::max(_pending - amount, 0);
        Show();
    }
    // Releases whatever the chunks haven't covered, so the meter ends at its final count.
    void CompleteCollect() override { AddChunk(_pending); }

    void OnUpdate() override {
        // The step limits the speed, and the clamp keeps the last step from overshooting. Going
        // from 3 to 5 coffees in a cup of 10 is 0.2 cups and takes 0.4 seconds.
        const float step = FillSpeed * float(Clock::Get().UnscaledDeltaTime());
        if (_filled != Part()) SetFilled(_filled + std::clamp(Part() - _filled, -step, step));
    }

private:
    // The clamp also covers a count above the cup size, which can be saved up while the feature is
    // off.
    int Displayed() const { return std::clamp(_count - _pending, 0, _cupSize); }
    float Part() const { return float(Displayed()) / float(_cupSize); }
    void Show() {
        _settings.count->SetText(fmt::format("{}/{}", Displayed(), _cupSize));
        // The text turns gold above half a cup: with a size of 10, from 6 coffees on.
        _settings.count->SetTint(2 * Displayed() > _cupSize ? Kit::Gold.text : Kit::Ink);
    }
    void SetFilled(float part) {
        _filled = part;
        _settings.bar->SetShown(part);
        _settings.cup.SetFilled(part);
    }

    Settings _settings;
    // The size starts at 1 because Part() divides by it and may be called before the first
    // SetCount().
    int _count = 0, _cupSize = 1, _pending = 0;
    float _filled = 0;
};

struct Parts {
    Ref<SceneObject> card;
    Ref<RewardCollectionContainer> rewards;
    Ref<CoffeeMeterCountView> meter;
    Ref<Button> watch, close;
    Ref<LocalText> offer, news;
    Ref<OpacityGroup> full;
    Ref<SceneObject> fullCup;
};

// Builds the celebration hidden and fully transparent. Celebrate() activates it and fades it in as
// a whole through its opacity group.
void AddFullCup(SceneObject& root, Parts& parts) {
    SceneObject& full = root.AddChild("Full");
    full.Add<UIRect>(UIRect::Settings::Filling());
    parts.full = full.Add<OpacityGroup>({.opacity = 0});
    Kit::AddDim(full, 1);
    Kit::AddTurningRays(full, Kit::Middle({2900, 2900}, {0, 130}), RaysColor);
    Kit::AddIcon(full, "home/glow", Kit::Middle({1100, 1100}, {0, 130}), GlowColor);
    parts.fullCup = AddCoffeeCup(full, Kit::Middle({640, 640}, {0, 130}), true).object;
    Kit::AddText(full, "coffee.full", Kit::Heading.In(White), Kit::Middle({1000, 130}, {0, -308}));
    parts.news = Kit::AddText(full, "coffee.no_ads", Kit::TextLook{.size = 58, .tint = White},
                              Kit::Middle({900, 160}, {0, -468}))
                     ->Object()
                     .Find<LocalText>();
    full.SetActive(false);
}

Template MakePopup() {
    return {"CoffeeEarn", [](SceneObject& root) {
                SceneObject& card = Kit::AddCard(
                    root, {.title = "coffee.title", .size{900, 1400}, .up = 40, .isHeard = true});
                Parts parts{.card = card};
                parts.offer = Kit::AddText(card, "coffee.offer", Kit::Body, Kit::Down(177, {760, 130}))
                                  ->Object()
                                  .Find<LocalText>();
                Kit::AddIcon(card, "hud/capsule", Kit::Down(520, {540, 540}), CoffeeDisc);
                const CoffeeCup cup = AddCoffeeCup(card, Kit::Down(520, {430, 430}), false);
                const auto bar = Kit::AddBar(card, Kit::Down(830, {600, 72}));
                const auto count = Kit::AddText(bar->Object(), {}, Kit::Figures, UIRect::Settings::Filling());
                // The target for coffee cup rewards and the counter that takes their chunks sit on
                // the same object.
                cup.object->Add<RewardContainer>({.type = RewardContainerType::CoffeeCup});
                parts.meter = cup.object->Add<CoffeeMeterCountView>({.cup = cup, .bar = bar, .count = count});
                SceneObject& rewards = card.AddChild("Rewards");
                rewards.Add<UIRect>(Kit::Down(1010, {780, RewardSize}));
                parts.rewards = rewards.Add<RewardCollectionContainer>();
                parts.watch = Kit::AddButton(card, "coffee.watch", Kit::Down(1234, {600, 160}),
                                             {.icon = "hud/icon_ad"});
                parts.close = Kit::AddCloseButton(card);
                // Added to the root after the card, so it covers the card. It also fills in parts,
                // which must be complete before they are moved into the view.
                AddFullCup(root, parts);
                root.Add<ViewOf<Parts>>(std::move(parts));
            }};
}

class CoffeeEarnPresenter final : public PresenterBase<Parts> {
public:
    CoffeeEarnPresenter(ViewOf<Parts>& view, CoffeeBreakService& coffee, RewardService& rewards,
                        AdsService& ads, AdsManager& adsManager, AudioManager& audio)
        : PresenterBase(view),
          _coffee(coffee),
          _rewards(rewards.GetRewardsOrNone(coffee.RewardOfAd())),
          _ads(ads),
          _adsManager(adsManager),
          _audio(audio) {}

private:
    void OnInitialize() override {
        for (const auto& text : {View().offer, View().news})
            text->SetParameter("num", _coffee.BreakDurationMinutes());
        View().rewards->Show(_rewards, RewardStyle::Grande, {.size = RewardSize, .step = RewardGap});
        ShowCount();
        View().meter->JumpToCount();
        // The event is skipped during a watch, because ShowCount() would clear the pending coffees
        // and show the new amount before they land.
        Listen(_coffee.OnCoffeesChanged, [this] {
            if (!_isWatching) ShowCount();
        });
        Listen(_adsManager.OnRewardedAdAvailableChanged, &CoffeeEarnPresenter::ShowWatch);
        // Everything is checked again on the tap, as the state of the button can be up to a second
        // old.
        Listen(View().watch->OnClicked, [this] {
            if (MayWatch() && _adsManager.IsRewardedAdAvailable()) Watch().Forget();
        });
        Listen(View().close->OnClicked, [this] {
            if (!_isWatching) Close();
        });
        _adsManager.IsRewardedAdAvailable();  // starts loading an ad
        KeepWatchCurrent().Forget();
    }

    void ShowCount() { View().meter->SetCount(_coffee.CoffeeCount(), _coffee.CupSize()); }
    bool MayWatch() { return !_isWatching && _coffee.CanEarn(CoffeeSource::Rewarded); }
    void ShowWatch() { View().watch->SetInteractable(MayWatch() && _adsManager.IsRewardedAdReady()); }
    // A cooldown or a break can end just by time passing, so the button is brought up to date
    // every second as well as on ad events.
    Task<> KeepWatchCurrent() {
        for (;; co_await UnscaledSeconds(1, Token())) ShowWatch();
    }

    // If the animation fails after the ad, the coffees are credited all the same and the popup stays usable.
    Task<> Watch() {
        _isWatching = true;
        ShowWatch();
        co_await Attempt("CoffeeEarnPopup", EarnAndShow(Token()));
        // These lines also run after a failed ad or animation. They bring back the reward row
        // hidden by EarnAndShow() and set the meter to the service's real count.
        _isWatching = false;
        View().rewards->Object().SetActive(true);
        ShowCount();
        ShowWatch();
    }

    Task<> EarnAndShow(CancellationToken token) {
        const auto earning =
            co_await _coffee.WatchRewardedAndEarnAsync(&_ads.Rewarded(), "coffee_break").Wait(token);
        if (!earning) co_return;
        const bool isFull = earning.Value().isBreakActivated;
        // When a break starts, coffeeCount may be only what is left over after the full cup. With
        // 8 of 10 shown and 1 left over, awaiting 1 would make the meter drop, so it awaits the
        // full 10 instead.
        View().meter->Await(isFull ? _coffee.CupSize() : earning.Value().coffeeCount);
        View().rewards->Object().SetActive(false);
        co_await View().rewards->AnimateCollectRewardsAsync().Wait(token);
        View().meter->CompleteCollect();
        if (isFull) co_await Celebrate(token);
    }

    Task<> Celebrate(CancellationToken token) {
        co_await UnscaledSeconds(FullDelay, token);
        _audio.PlaySound(AudioType::Reward);
        View().full->Object().SetActive(true);
        Kit::PopUp(*View().fullCup, FullCupSeconds, FullCupScale);
        ThrowSparks(View().full->Object(), {0, RimY}, {.direction{-10, 190}, .count = 26});
        co_await FadeTo(*View().full, 1, FullFadeSeconds).Unscaled().Wait(token);
        // The card is hidden only once the opaque layer above it has faded in, so it isn't seen
        // disappearing.
        View().card->SetActive(false);
        co_await UnscaledSeconds(FullSeconds, token);
        Close();
    }

    CoffeeBreakService& _coffee;
    // Looked up once when the popup is created, and used only for display and animation. The
    // service does the crediting.
    Rewards _rewards;
    AdsService& _ads;
    AdsManager& _adsManager;
    AudioManager& _audio;
    bool _isWatching = false;
};

}  // namespace

ViewEntry CoffeeEarnPopup() {
    return MakeView<Parts, CoffeeEarnPresenter>(CoffeeEarnViewId, ViewKind::Popup, MakePopup());
}
