/*
 * Offers more time for a watched ad, or else a restart or the way home. The rewarded button
 * follows the availability of ads and is locked while one is showing. Revive waits for the result
 * of the ad and grants the seconds only if they were earned and Decide still accepts the answer.
 * The banner is hidden while the popup is open.
 */
#include "ads-analytics/AdsManager.h"
#include "engine/ui/Button.h"
#include "screens/level/AttemptPresenter.h"
#include "screens/level/LevelPopups.h"
#include "sound/AudioManager.h"
#include "ui-framework/animation/UITweenModules.h"
#include "ui-framework/kit/Kit.h"

// Used for both the text on the tag, "+30 s", and the granted time, so the two can't differ.
constexpr int BonusSeconds = 30;
constexpr Color PaleGold = Rgb(0xFFE9A8);

namespace {

struct Parts {
    Ref<Button> rewarded, restart, home, close;
};

Template MakePopup() {
    return {"Revive", [](SceneObject& root) {
                SceneObject& card =
                    Kit::AddCard(root, {.title = "revive.title", .size{900, 1050}, .isHeard = true});
                Kit::AddTurningRays(card, Kit::Down(310, {520, 520}), PaleGold);
                Kit::AddIcon(card, "ui/clock", Kit::Down(310, {330, 330}))
                    ->Object()
                    .Add<UITweenPunch>({.anim{.initialDelay = 0.3f, .useUnscaledTime = true},
                                        .kind = UITweenPunch::Kind::Rotation,
                                        .seconds = 0.4f,
                                        .strength = 0.04f});
                Kit::AddTag(card, Kit::Down(429, {200, 92}, 180), 46, Kit::Green.base)
                    ->SetText("+" + std::to_string(BonusSeconds) + " s");
                Kit::AddText(card, "revive.text", Kit::Body, Kit::Down(540, {790, 100}));
                // The two lower buttons together are as wide as the upper one: 288 wide with
                // centres at -176 and 176, they reach from -320 to 320 and leave a gap of 64.
                root.Add<ViewOf<Parts>>(
                    {.rewarded = Kit::AddButton(card, "revive.play_on", Kit::Down(700, {640, 150}),
                                                {.icon = "hud/icon_ad", .rests = true}),
                     .restart = Kit::AddButton(card, "restart", Kit::Down(890, {288, 108}, -176),
                                               {.tones = Kit::Soft, .rests = true}),
                     .home = Kit::AddButton(card, "home", Kit::Down(890, {288, 108}, 176),
                                            {.tones = Kit::Soft, .rests = true}),
                     .close = Kit::AddCloseButton(card)});
            }};
}

class RevivePresenter final : public AttemptPresenter<Parts> {
public:
    RevivePresenter(ViewOf<Parts>& view, GameController& game, AdsManager& ads, AudioManager& audio)
        : AttemptPresenter(view, game), _ads(ads), _audio(audio) {}

private:
    void OnInitialize() override {
        AttemptPresenter::OnInitialize();
        _ads.TryHideBanner();
        Listen(_ads.OnRewardedAdAvailableChanged, &RevivePresenter::ShowAvailable);
        // The event reports only changes, so the state at opening has to be read once.
        ShowAvailable();
        Listen(View().rewarded->OnClicked, [this] { Revive().Forget(); });
        // Closing counts as a restart, since the time is up and there is no running attempt to go
        // back to.
        for (const auto& button : {View().restart, View().close})
            Listen(button->OnClicked, [this] {
                if (Decide(AudioType::Button)) Game().RestartAfterAd().Forget();
            });
        Listen(View().home->OnClicked, [this] {
            if (Decide()) Game().HandleHomeScreen();
        });
    }
    void OnDispose() override { _ads.ShowBanner(); }

    // Availability alone isn't enough: another ad may become available while the first is still
    // showing.
    void ShowAvailable() { View().rewarded->SetInteractable(!_isShowingAd && _ads.IsRewardedAdAvailable()); }

    // If the ad is closed early, the popup stays open.
    Task<> Revive() {
        _audio.PlaySound(AudioType::Reward);
        // Set before the wait, so that a second tap can't request another ad.
        _isShowingAd = true;
        ShowAvailable();
        const bool isEarned = co_await _ads.ShowRewardedAd("revive_rewarded").Wait(Token());
        _isShowingAd = false;
        ShowAvailable();
        // The order matters: without a reward Decide isn't called, and the other buttons keep
        // working. If the level was left during the ad, Decide returns false and no seconds are
        // added.
        if (isEarned && Decide()) Game().ApplyReviveBonusSeconds(BonusSeconds);
    }

    AdsManager& _ads;
    AudioManager& _audio;
    bool _isShowingAd = false;
};

}  // namespace

ViewEntry RevivePopup() {
    return MakeView<Parts, RevivePresenter>(ReviveViewId, ViewKind::Popup, MakePopup());
}
