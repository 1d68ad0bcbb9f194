/*
 * Builds the lucky wheel popup, runs a spin from the click to the payout, and supplies the wheel's
 * lobby icon. Spin gets the winning sector from LuckyWheelService, turns the wheel to it and hands
 * the reward to ShowPrize, which offers a multiplier and then has the service pay. _isTurning
 * spans that whole stretch and blocks both buttons in ShowSpins. If the popup goes away earlier,
 * OnDispose pays the prize instead.
 */
#include "ads-analytics/AdsManager.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/OpacityGroup.h"
#include "engine/ui/UITweens.h"
#include "liveops/rewards/RewardService.h"
#include "retention/GiftScreen.h"
#include "retention/wheel/LuckyWheelService.h"
#include "retention/wheel/LuckyWheelViews.h"
#include "retention/wheel/WheelView.h"
#include "rewards/chests/ChestStage.h"
#include "rewards/claims/RewardedDoubleClaimPrompt.h"
#include "rewards/views/RewardCollectionContainer.h"
#include "screens/GameScreens.h"
#include "sound/AudioManager.h"
#include "ui-framework/kit/Kit.h"

// Equals the default maxSpins of LuckyWheelConfig. The pips are created with the popup, so a
// larger maxSpins needs a larger count here, too.
constexpr int PipCount = 5;
constexpr Color SpentPip{0.5f, 0.5f, 0.5f, 1};
constexpr float RestSeconds = 1;  // between the wheel's stop and the prize

constexpr Color PrizeGlow = Rgb(0xFFDF8C, 0.7f);
constexpr float PrizeY = 170, PrizeSize = 520, PrizeRoom = 900, PromptY = -780;
constexpr float PrizeSeconds = 0.5f, ButtonsAfterSeconds = 1, DoubledSeconds = 1.6f;

namespace {

struct Parts {
    Ref<WheelView> wheel;
    std::vector<Ref<Image>> pips;
    Ref<Button> spin, close;
    Ref<UIText> time;
    Ref<OpacityGroup> prize;
    Ref<SceneObject> prizeGlow;
    Ref<RewardedDoubleClaimPrompt> doubling;
};

// Built once with the popup and left inactive. ShowPrize switches it on for each prize and adds
// only the row of rewards.
void AddPrizeScreen(SceneObject& popup, Parts& parts) {
    SceneObject& prize = popup.AddChild("Prize");
    prize.Add<UIRect>(UIRect::Settings::Filling());
    parts.prize = prize.Add<OpacityGroup>();
    Kit::AddDim(prize, 1);
    Kit::AddTurningRays(prize, Kit::Middle({2800, 2800}, {0, PrizeY}), WithAlpha(White, 0.2f));
    parts.prizeGlow =
        Kit::AddIcon(prize, "home/glow", Kit::Middle({1000, 1000}, {0, PrizeY}), PrizeGlow)->Object();
    parts.doubling = AddDoublingPrompt(prize, PromptY, true);
    prize.SetActive(false);
}

Template MakePopup() {
    return {"LuckyWheel", [](SceneObject& root) {
                SceneObject& content = AddGiftScreen(root, {});
                SceneObject& title = content.AddChild("Title");
                title.Add<UIRect>(Kit::Middle({560, 128}, {0, 834}));
                Kit::AddTitlePlate(title, "wheel.title", Kit::Title.In(White));
                Parts parts{.wheel = AddWheel(content, Kit::Middle({}, {0, 90}))};
                SceneObject& spins = content.AddChild("Spins");
                spins.Add<UIRect>(Kit::Middle({460, 98}, {0, -534}));
                Kit::AddPlate(spins, UIRect::Settings::Filling(), 49, Kit::PanelWhite);
                // Centers the pips 84 apart, at -168, -84, 0, 84 and 168. ShowSpins gives them
                // their sprites.
                for (int i = 0; i < PipCount; ++i)
                    parts.pips.push_back(Kit::AddIcon(
                        spins, {}, Kit::Middle({72, 72}, {84 * (float(i) - (PipCount - 1) / 2.0f), 0})));
                parts.spin = Kit::AddButton(content, "wheel.spin", Kit::Middle({620, 170}, {0, -730}),
                                            {.icon = "hud/icon_ad", .beckons = true});
                parts.time = Kit::AddClockText(content, {}, {.size = 46}, Kit::Middle({400, 60}, {0, -882}));
                SceneObject& safe = root.AddChild("SafeArea");
                safe.Add<SafeArea>();
                parts.close = AddCloseInCorner(safe);
                AddPrizeScreen(root, parts);
                root.Add<ViewOf<Parts>>(std::move(parts));
            }};
}

class LuckyWheelPresenter final : public PresenterBase<Parts> {
public:
    LuckyWheelPresenter(ViewOf<Parts>& view, LuckyWheelService& wheel, RewardService& rewards,
                        AdsManager& ads, AudioManager& audio)
        : PresenterBase(view), _wheel(wheel), _rewards(rewards), _ads(ads), _audio(audio) {}

private:
    void OnInitialize() override {
        const auto& sectors = _wheel.Config().sectors;
        // The wheel's places have the same order as the config's sectors, because SpinAsync
        // returns an index into that list and TurnTo uses it as it is. The limit keeps a longer
        // list from going past the wheel's places.
        for (int i = 0; i < std::min(int(sectors.size()), WheelView::SectorCount); ++i)
            View().wheel->AddPrize(i, _rewards.GetRewardsOrNone(sectors[std::size_t(i)].reward));
        // An ad can become available or run out while the popup is open, which changes whether a
        // paid spin can be offered.
        Listen(_ads.OnRewardedAdAvailableChanged, &LuckyWheelPresenter::ShowSpins);
        Listen(View().close->OnClicked, &LuckyWheelPresenter::Close);
        Listen(View().spin->OnClicked, [this] { Spin().Forget(); });
        ShowSpins();
        KeepTime().Forget();
    }
    // Pays the plain prize if the popup goes away before the player answers the doubling prompt.
    // After a normal payout the service holds no prize and this does nothing.
    void OnDispose() override { _wheel.PayPrize(); }

    void ShowSpins() {
        const int spins = _wheel.Spins().Get();
        const bool isFree = _wheel.FreeSpinAvailable();
        // A free spin needs no ad. With five spins a day, 5 left means the next is free, 4 to 1
        // need an available ad, and 0 offers nothing.
        const bool isOffered = !_isTurning && spins > 0 && (isFree || _ads.IsRewardedAdAvailable());
        KitButton& look = *View().spin->Object().Find<KitButton>();
        Kit::SetTerm(look.Label().Object(), isOffered ? "wheel.spin" : "wheel.not_yet");
        View().spin->SetInteractable(isOffered);
        View().close->SetInteractable(!_isTurning);
        if (_isTurning) return;  // the spin is shown as used once its prize is claimed
        // The ad icon marks a spin that isn't free.
        look.ShowIcon(!isFree);
        // With 3 spins left, pips 0 to 2 are lit and 3 and 4 are dimmed.
        for (int i = 0; i < PipCount; ++i) {
            Image& pip = *View().pips[std::size_t(i)];
            pip.SetSprite(i < spins ? "wheel/pip" : "wheel/pip_empty");
            pip.SetTint(i < spins ? White : SpentPip);
        }
    }

    Task<> KeepTime() {
        // The wait sits in the loop's step, so the clock is set at once on opening and then once a
        // second, independent of the time scale.
        for (;; co_await UnscaledSeconds(1, Token())) {
            const TimedCount& spins = _wheel.Spins();
            // Switches the text's parent, so that what surrounds the time is hidden with it. It
            // shows only when the spins are used up and the cooldown still runs; during a turn it
            // would give away that the last spin is gone.
            View().time->Object().Parent()->SetActive(!_isTurning && spins.Get() < 1 && !spins.IsOver());
            View().time->SetText(spins.TimeLeft());
        }
    }

    Task<> Spin() {
        // The token ends the popup's wait when it closes. A spin whose ad is still playing can
        // finish in the service, which then pays when home opens next.
        const auto sector = co_await _wheel.SpinAsync().Wait(Token());
        if (!sector) co_return;
        // The spin is used and the prize recorded by now; what follows only presents a result that
        // is already fixed.
        _isTurning = true;
        ShowSpins();
        co_await View().wheel->TurnTo(*sector, Token());
        co_await UnscaledSeconds(RestSeconds, Token());
        co_await ShowPrize(_rewards.GetRewardsOrNone(_wheel.Config().sectors[std::size_t(*sector)].reward));
    }

    Task<> ShowPrize(Rewards prize) {
        const Parts& view = View();
        _audio.PlaySound(AudioType::Reward);
        view.prize->Object().SetActive(true);
        // Made transparent right after activation, so the screen fades in from nothing.
        view.prize->SetOpacity(0);
        FadeTo(*view.prize, 1, PrizeSeconds).Unscaled();
        Kit::PopUp(*view.prizeGlow, PrizeSeconds);
        // A new row for each prize, since the rewards differ; it is destroyed at the end of this
        // method.
        auto& rewards = AddRewardRow(view.prize->Object(), Kit::Middle({0, 0}, {0, PrizeY}), prize,
                                     {.size = PrizeSize, .step = PrizeSize, .width = PrizeRoom});
        for (const auto& reward : rewards.Views()) Kit::PopUp(reward->Object(), PrizeSeconds);
        ThrowSparks(rewards.Object(), {0, 0});
        co_await UnscaledSeconds(ButtonsAfterSeconds, Token());

        // Paying waits for this answer, because PayPrize works once per prize and must know the
        // multiplier.
        const int multiplier = co_await view.doubling->RequestMultiplierAsync("lucky_wheel_2x", Token());
        _wheel.PayPrize(multiplier);
        // Cleared before ShowSpins, which would otherwise return early and leave the pips at the
        // old count.
        _isTurning = false;
        ShowSpins();
        // Leaves time to see the amounts grow before the screen fades.
        if (multiplier > 1) {
            rewards.AnimateMultiplyRewardsAsync(multiplier).Forget();
            co_await UnscaledSeconds(DoubledSeconds, Token());
        }
        // After the last spin the whole popup closes; otherwise just the prize screen goes and the
        // wheel is ready again.
        if (_wheel.Spins().Get() < 1) Close();
        co_await FadeTo(*view.prize, 0, PrizeSeconds).Unscaled().Wait(Token());
        rewards.Object().Destroy();
        view.prize->Object().SetActive(false);
    }

    LuckyWheelService& _wheel;
    RewardService& _rewards;
    AdsManager& _ads;
    AudioManager& _audio;
    bool _isTurning = false;  // until the prize is claimed
};

}  // namespace

ViewEntry LuckyWheelPopup() {
    return MakeView<Parts, LuckyWheelPresenter>(LuckyWheelViewId, ViewKind::Popup, MakePopup(),
                                                {.layer = ViewLayer::Overlay});
}

LuckyWheelLobbyFeature::LuckyWheelLobbyFeature(LuckyWheelService& wheel, GameScreens& screens)
    : _wheel(wheel), _screens(screens) {
    // GetState depends on the number of spins, so a change to it has to refresh the icon.
    Listen(wheel.Spins().OnChanged, [this] { OnChanged(); });
}

LobbyIconState LuckyWheelLobbyFeature::GetState() const {
    // The badge shows while no spin of the day is used, and goes with the first one.
    return {.hasNews = _wheel.FreeSpinAvailable()};
}

void LuckyWheelLobbyFeature::Open() {
    _screens.HandleLuckyWheel();
}
