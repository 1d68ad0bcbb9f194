/*
 * Builds and runs the popup that asks for a decision while a missed day locks the next card.
 * MakePopup creates the scene and hands its Parts to the presenter, which fills in the day and its
 * rewards and listens to three buttons. Two of them change the calendar first and close the popup
 * afterwards, while the close button leaves the lapse pending. WeeklyLoginModule::Show reads the
 * lapse again after the popup to tell these cases apart.
 */
#include "ads-analytics/AdsManager.h"
#include "ads-analytics/RewardedAdsButton.h"
#include "engine/ui/Button.h"
#include "framework/texts/LocalText.h"
#include "retention/calendar/DailyLoginService.h"
#include "retention/calendar/WeeklyLoginModule.h"
#include "rewards/views/RewardCollectionContainer.h"
#include "ui-framework/kit/Kit.h"

// Shared by the button's ad component and the call that shows the ad, so both mean the same
// placement.
constexpr const char* Placement = "daily_login_recover";
constexpr glm::vec2 CardSize{540, 380};
constexpr float CardCorner = 44, IconSize = 176, IconStep = 246, ChainDown = 342, LockSize = 148;
constexpr int Links = 4;
constexpr Color CardPlate = Rgb(0xE3E8F8);

namespace {

struct Parts {
    Ref<SceneObject> card, day;
    Ref<SceneObject> chain;
    Ref<Button> keep, startAgain, close;
};

SceneObject& AddChain(SceneObject& card) {
    SceneObject& chain = card.AddChild("Chain");
    chain.Add<UIRect>(Kit::Down(ChainDown, {CardSize.x, LockSize}));
    // Four links across a card 540 wide are 135 wide each, with centers at 67.5, 202.5, 337.5 and
    // 472.5 from the left edge, so they span the card without gaps.
    constexpr float Link = CardSize.x / Links;
    for (int i = 0; i < Links; ++i)
        Kit::AddIcon(chain, "locks/chain_horizontal",
                     {.anchorMin{0, 0.5f},
                      .anchorMax{0, 0.5f},
                      .position{Link * (float(i) + 0.5f), 0},
                      .size{Link, Link / 2}});
    // The lock is made of layers in one and the same rectangle. Their order matters: each covers
    // the ones before it, and the keyhole comes last.
    const auto place = Kit::Middle(glm::vec2(LockSize), {0, 14});
    for (const auto& [sprite, tint] : {std::pair("locks/lock_rim", White),
                                       {"locks/lock_bow", White},
                                       {"locks/lock_deep", Kit::Gold.deep},
                                       {"locks/lock_base", Kit::Gold.base},
                                       {"locks/lock_light", Kit::Gold.light},
                                       {"locks/keyhole", Kit::Gold.text}})
        Kit::AddIcon(chain, sprite, place, tint);
    return chain;
}

Template MakePopup() {
    return {"MissedDay", [](SceneObject& root) {
                SceneObject& panel = Kit::AddCard(
                    root, {.title = "missed_day.title", .size{900, 1150}, .up = 35, .isHeard = true});
                Kit::AddText(panel, "missed_day.text", Kit::Body, Kit::Down(180, {700, 140}));
                SceneObject& card = panel.AddChild("Day");
                card.Add<UIRect>(Kit::Down(480, CardSize));
                Kit::AddPlate(card, UIRect::Settings::Filling(), CardCorner, CardPlate);
                const auto day = Kit::AddText(card, "calendar.day", {.size = 56}, Kit::Down(58, {480, 70}));
                SceneObject& chain = AddChain(card);
                const auto keep = Kit::AddButton(panel, "missed_day.keep", Kit::Down(828, {620, 156}),
                                                 {.icon = "hud/icon_ad", .rests = true});
                keep->Object().Add<RewardedAdsButton>({.placement = Placement});
                root.Add<ViewOf<Parts>>({.card = card,
                                         .day = day->Object(),
                                         .chain = chain,
                                         .keep = keep,
                                         .startAgain = Kit::AddButton(panel, "missed_day.start_again",
                                                                      Kit::Down(1020, {440, 116}),
                                                                      {.tones = Kit::Pearl, .rests = true}),
                                         .close = Kit::AddCloseButton(panel)});
            }};
}

class MissedDayPresenter final : public PresenterBase<Parts> {
public:
    MissedDayPresenter(ViewOf<Parts>& view, DailyLoginService& login, AdsManager& ads)
        : PresenterBase(view), _login(login), _ads(ads) {}

private:
    void OnInitialize() override {
        // Counted as soon as the popup is set up, so closing it without a decision counts too.
        _login.IncrementRecoveryPopupsShown();
        // The locked card is the one after the collected ones: with 3 collected, this is day 4.
        const int day = _login.Read().NextCard();
        View().day->Find<LocalText>()->SetParameter("num", day);
        AddRewardRow(*View().card, Kit::Down(180, {0, 0}), _login.GetCardRewards(day),
                     {.size = IconSize, .step = IconStep, .width = 480});
        // The rewards were added to the card after the chain, so the chain has to move to the end
        // again to lie over them.
        View().chain->MoveToLast();
        Listen(View().close->OnClicked, &MissedDayPresenter::Close);
        Listen(View().keep->OnClicked, [this] { Keep().Forget(); });
        Listen(View().startAgain->OnClicked, [this] {
            // The reset must come before closing, because the calendar opens after this popup only
            // if no lapse is pending by then.
            _login.ResetCycle();
            Close();
        });
    }

    Task<> Keep() {
        // Without a completed ad the popup stays open, and the player can try again or choose
        // otherwise.
        if (!co_await _ads.ShowRewardedAd(Placement)) co_return;
        _login.UnlockRecovery();
        Close();
    }

    DailyLoginService& _login;
    AdsManager& _ads;
};

}  // namespace

ViewEntry MissedDayPopup() {
    return MakeView<Parts, MissedDayPresenter>(MissedDayViewId, ViewKind::Popup, MakePopup(),
                                               {.layer = ViewLayer::Overlay});
}
