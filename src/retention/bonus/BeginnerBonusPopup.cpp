/*
 * Shows the beginner bonus as an icon on the home screen and as a popup. The lobby feature turns
 * the service's current state into the icon and decides when the popup opens by itself. The popup
 * works from the state it was opened with: a running bonus offers a button to play, a finished one
 * waits for the player to collect. Collecting ends the bonus in the service, hands the rewards to
 * the claim flow and then tells the icon to update.
 */
#include "engine/core/Guard.h"
#include "engine/device/Preferences.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "framework/texts/ITexts.h"
#include "framework/texts/LocalText.h"
#include "framework/time/ITimeProvider.h"
#include "liveops/rewards/RewardService.h"
#include "retention/bonus/BeginnerBonusService.h"
#include "retention/bonus/BeginnerBonusViews.h"
#include "rewards/claims/RewardClaimFlow.h"
#include "rewards/claims/RewardedDoubleClaimPrompt.h"
#include "rewards/views/RewardCollectionContainer.h"
#include "screens/GameScreens.h"
#include "ui-framework/kit/Kit.h"
#include "ui-framework/kit/TimerView.h"
#include "ui-framework/navigation/Navigation.h"

#include <cmath>

// Flags in the preferences, where 1 means that the player has already seen that popup.
constexpr const char *IntroKey = "beginner_bonus_intro_shown", *WonKey = "beginner_bonus_complete_shown";
constexpr const char* DoublingAd = "beginner_bonus_2x";
constexpr float FillSpeed = 0.5f;  // bars per second
constexpr float ClosingSeconds = 0.15f;
constexpr float LargeReward = 310, SmallReward = 250;
constexpr float RewardDistance = 1.05f, RewardArc = 55;  // distance relative to the reward's size
constexpr Color Rays = Rgb(0xFFE9A8, 0.5f);

static bool IsSet(const char* flag) {
    return Preferences::Get().GetInt(flag) == 1;
}
static void Set(const char* flag) {
    Preferences::Get().SetInt(flag, 1);
}

// Turns the fraction back into a whole number of games. Progress is a rounded float, so cutting
// off the decimals could lose a game: 7 of 20 is stored as about 0.35, and the product may fall
// just below 7. Progress stops at 1, so the result never exceeds the goal.
static int WonGames(const BeginnerBonusState& state, int goal) {
    return int(std::nearbyint(state.progress * float(goal)));  // halves round to even
}

LobbyIconState BeginnerBonusLobbyFeature::GetState() const {
    const BeginnerBonusState state = _bonus.State();
    LobbyIconState icon{.isShown = state.kind != BeginnerBonusState::Off,
                        .hasNews = state.IsCollectable(),
                        .tagFilling = state.progress};
    // Without a running timer the tag shows games, such as "20/20" after a win.
    if (state.kind != BeginnerBonusState::Running) {
        const int goal = _bonus.Config().targetNumberOfGames;
        icon.tag = fmt::format("{}/{}", WonGames(state, goal), goal);
        return icon;
    }
    // Under an hour the tag counts minutes and seconds, so 3599 seconds give "59:59". From 3600 on
    // it shows whole hours, rounded down: 28 and a half hours read as 28.
    const auto seconds = std::chrono::floor<std::chrono::seconds>(state.remaining).count();
    icon.tag = seconds < 3600 ? fmt::format("{:02}:{:02}", seconds / 60, seconds % 60)
                              : _texts.Get("UI/Timer/Hours", {{"h", std::to_string(seconds / 3600)}});
    return icon;
}

void BeginnerBonusLobbyFeature::Open() {
    _navigation.OpenPopup(BeginnerBonusViewId, _bonus.State());
}

// True for a win only. A bonus that ran out of time doesn't open the popup through this check.
bool BeginnerBonusLobbyFeature::HasNewWin() const {
    return _bonus.State().kind == BeginnerBonusState::RewardReady && _bonus.Config().autoShowOnComplete &&
           !IsSet(WonKey);
}

bool BeginnerBonusLobbyFeature::WantsToOpen() const {
    // Both reasons depend on the configuration. The introduction is due in any state but Off, so a
    // bonus that is already won or failed can still bring it up.
    const bool isNew = _bonus.Config().autoShowOnUnlock && !IsSet(IntroKey);
    return HasNewWin() || (isNew && _bonus.State().kind != BeginnerBonusState::Off);
}

Task<> BeginnerBonusLobbyFeature::OpenByItself(CancellationToken token) {
    if (!WantsToOpen()) co_return;
    // Set before opening, because the state stays RewardReady until the player collects and the
    // popup would otherwise open by itself again. IntroKey is left to the presenter, so that
    // opening the popup from the icon counts as the introduction too. When both are due, one
    // opening settles both.
    if (HasNewWin()) Set(WonKey);
    co_await _navigation.OpenPopupAsync(BeginnerBonusViewId, _bonus.State(), std::move(token));
}

namespace {

// A bar with the number of won games.
class BeginnerBonusGamesMeterView final : public Component {
public:
    struct Settings {
        Ref<Bar> bar;
        Ref<UIText> count;
    };
    explicit BeginnerBonusGamesMeterView(Settings settings) : _settings(std::move(settings)) {}

    void SetState(int count, int maximum, bool isAnimated = false) {
        // A missing configuration gives a goal of 0. Raising it to 1 avoids a division by zero and
        // shows "0/1".
        maximum = std::max(maximum, 1);
        count = std::clamp(count, 0, maximum);
        _settings.count->SetText(fmt::format("{}/{}", count, maximum));
        const float part = float(count) / float(maximum);
        Bar& bar = *_settings.bar;
        Tween::KillAll(bar);
        if (!isAnimated) return bar.SetShown(part);
        bar.ShowUpTo(part, std::abs(part - bar.Shown()) / FillSpeed).SetEase(Ease::Linear).Unscaled();
    }

private:
    Settings _settings;
};

// What the presenter needs from the popup. MakePopup fills in each reference before it adds the
// view.
struct Parts {
    Ref<UIText> text;
    Ref<SceneObject> clock;
    Ref<RewardCollectionContainer> rewards;
    Ref<TimerView> time;
    Ref<BeginnerBonusGamesMeterView> meter;
    Ref<Button> play, close;
    Ref<RewardedDoubleClaimPrompt> prize;
};

Template MakePopup() {
    return {"BeginnerBonus", [](SceneObject& root) {
                SceneObject& card = Kit::AddCard(root, {.title = "bonus.title", .size{900, 1290}, .up = 55});
                Parts parts;
                Kit::AddTurningRays(card, Kit::Down(560, {820, 820}), Rays);
                parts.text =
                    Kit::AddText(card, "bonus.text", Kit::TextLook{.size = 46}, Kit::Down(176, {720, 130}));
                SceneObject& clock = card.AddChild("Time");
                clock.Add<UIRect>(Kit::Down(293, {324, 74}));
                Kit::AddPlate(clock, UIRect::Settings::Filling(), 37, Kit::RowPlate);
                parts.time =
                    Kit::AddClockText(clock, "UI/Timer/Clock", Kit::Figures, UIRect::Settings::Filling(8))
                        ->Object()
                        .Add<TimerView>({.smartTerm = false});
                parts.clock = clock;
                SceneObject& rewards = card.AddChild("Rewards");
                rewards.Add<UIRect>(Kit::Down(560, {900, 400}));
                parts.rewards = rewards.Add<RewardCollectionContainer>();
                // A sample for preparing the canvas only; ShowRewards puts in the real rewards.
                if (Canvas::IsPreparing())
                    parts.rewards->Show({SomeReward()}, RewardStyle::Grande, {.size = LargeReward});
                const auto bar = Kit::AddBar(card, Kit::Down(880, {640, 72}));
                const auto count = Kit::AddText(bar->Object(), {}, Kit::Body, UIRect::Settings::Filling());
                parts.meter = bar->Object().Add<BeginnerBonusGamesMeterView>({.bar = bar, .count = count});
                const auto below = Kit::Down(1090, {600, 156});
                parts.play = Kit::AddButton(card, "bonus.start", below, {.rests = true});
                // Takes the same place as the play button, measured from the middle of the card:
                // 645 - 1090 = -445. The presenter shows just one of the two, and a change to the
                // card's height or the button's position must be repeated here.
                parts.prize = AddDoublingPrompt(card, 1290 / 2 - 1090, true);
                parts.prize->Object().SetScale(0.9f);
                parts.close = Kit::AddCloseButton(card);
                root.Add<ViewOf<Parts>>(parts);
            }};
}

// Fills the popup once, from the state it was opened with. That state isn't refreshed while the
// popup is open, but Collect asks the service, which works out the state anew.
class BeginnerBonusPresenter final : public PresenterBase<Parts> {
public:
    BeginnerBonusPresenter(ViewOf<Parts>& view, BeginnerBonusState& state, BeginnerBonusService& bonus,
                           RewardService& rewards, RewardClaimFlow& claims, ITimeProvider& time,
                           GameScreens& screens, BeginnerBonusLobbyFeature& icon)
        : PresenterBase(view),
          _state(state),
          _bonus(bonus),
          _rewards(rewards),
          _claims(claims),
          _time(time),
          _screens(screens),
          _icon(icon) {}

private:
    void OnInitialize() override {
        const bool isRunning = _state.kind == BeginnerBonusState::Running;
        View().clock->SetActive(isRunning);
        View().play->Object().SetActive(isRunning);
        View().prize->Object().SetActive(!isRunning);
        ShowGames();
        ShowRewards();
        // The timer needs a point in time, so the remaining time is added to the current one. A
        // finished bonus starts waiting for the player instead, without holding up the rest of the
        // setup.
        if (isRunning)
            View().time->SetEndTime(_time.Now() + _state.remaining);
        else
            Collect().Forget();
        // Read before the flag is set below. The first opening keeps the label "bonus.start",
        // later ones say "bonus.continue".
        if (IsSet(IntroKey))
            Kit::SetTerm(View().play->Object().Find<KitButton>()->Label().Object(), "bonus.continue");
        Set(IntroKey);
        Listen(View().close->OnClicked, &BeginnerBonusPresenter::Close);
        Listen(View().play->OnClicked, [this] {
            Close();
            _screens.OnPlay();
        });
    }

    void ShowGames() {
        const int goal = _bonus.Config().targetNumberOfGames;
        View().meter->SetState(WonGames(_state, goal), goal);
        LocalText& text = *View().text->Object().Find<LocalText>();
        text.SetParameter("num", goal);
        // A running bonus keeps the text from the template, which gets the goal as its parameter.
        if (_state.kind != BeginnerBonusState::Running)
            text.SetTerm(_state.kind == BeginnerBonusState::RewardReady ? "bonus.won" : "bonus.failed");
    }

    void ShowRewards() {
        const Rewards rewards = _rewards.GetRewardsOrNone(_state.reward);
        // One or two rewards are shown at 310, three or more at 250. The step grows with the size:
        // 325.5 or 262.5 from one middle to the next.
        const float size = rewards.size() < 3 ? LargeReward : SmallReward;
        View().rewards->Show(rewards, RewardStyle::Grande, {.size = size, .step = size * RewardDistance});
        // Lifts the rewards into an arc and keeps the horizontal places that Show gave them. With
        // three, last is 1 and aside runs through -1, 0 and 1, so the heights are about -18, 37
        // and -18. A single reward stays at 0.
        const float last = float(rewards.size()) / 2 - 0.5f;  // offset of the last one from the middle
        float aside = -last;
        for (const auto& view : View().rewards->Views()) {
            UIRect& rect = *view->Object().Find<UIRect>();
            rect.SetPosition({rect.Position().x, RewardArc * (last * 0.67f - std::abs(aside++))});
        }
    }

    // Asks again while there is nothing to collect. The reward is granted at once and animated after the
    // popup has closed.
    Task<> Collect() {
        int multiplier = 1;
        Rewards rewards;
        // The service returns nothing when the reward is empty and keeps the bonus, so the prompt
        // comes back. Nothing is collected before the player has answered it.
        while (rewards.empty()) {
            multiplier = co_await View().prize->RequestMultiplierAsync(DoublingAd, Token());
            rewards = _bonus.Collect();
        }
        // The same multiplier goes to the claim and to the count on the popup, so both show the
        // same amounts.
        _claims.ClaimAsync(std::move(rewards), {.multiplier = multiplier, .showAfter = CountUp(multiplier)})
            .Forget();
        // Only now, as the service reports Off after collecting and the icon can disappear.
        _icon.OnChanged();
    }

    // Multiplies the shown rewards, then closes the popup. The claim flow waits for this task
    // before it shows its own animation.
    Task<> CountUp(int multiplier) {
        try {
            co_await View().rewards->AnimateMultiplyRewardsAsync(multiplier).Wait(Token());
        } catch (const std::exception&) {
            // A failed animation is only logged, so the popup still closes and the claim isn't
            // left waiting.
            LogCaught("BeginnerBonus");
        }
        Close();
        co_await UnscaledSeconds(ClosingSeconds);
    }

    BeginnerBonusState& _state;
    BeginnerBonusService& _bonus;
    RewardService& _rewards;
    RewardClaimFlow& _claims;
    ITimeProvider& _time;
    GameScreens& _screens;
    BeginnerBonusLobbyFeature& _icon;
};

}  // namespace

ViewEntry BeginnerBonusPopup() {
    // A running bonus, half done and with 28 hours left, as the example state for this view.
    const BeginnerBonusState example{BeginnerBonusState::Running, 0.5f, RewardId("beginner_bonus"), 28h};
    return MakeView<Parts, BeginnerBonusPresenter>(BeginnerBonusViewId, ViewKind::Popup, MakePopup(),
                                                   {.install = Example(example)});
}
