/*
 * Plays two reward presentations on a shared stage: a chest that throws out its rewards, and a
 * season milestone that shows them as large icons. Each popup's template builds the stage and the
 * doubling prompt, and its presenter adds the chest or icons. The common base closes an earlier
 * presentation, starts Play without waiting for it, and closes the view when Play ends. Payment
 * happens outside these animations, apart from the callback for a doubled chest.
 */
#include "rewards/chests/ChestOverlay.h"

#include "engine/core/Attempt.h"
#include "engine/core/ProcessWide.h"
#include "engine/scene/ObjectTweens.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/OpacityGroup.h"
#include "engine/ui/UITweens.h"
#include "rewards/chests/ChestStage.h"
#include "rewards/claims/RewardedDoubleClaimPrompt.h"
#include "sound/AudioManager.h"
#include "ui-framework/kit/Kit.h"

constexpr float ChestSize = 640, ViewSize = 240;
constexpr float ChestFoot = 30 / 256.0f;  // part of its height
constexpr glm::vec2 Inhaled{0.98f, 1.04f};
constexpr float BreathSeconds = 0.7f, StillSeconds = 0.1f;
constexpr float BurstDelay = 0.3f, HoldSeconds = 0.1f, DoubledSeconds = 1.6f;
constexpr float Rise = 100, RiseSeconds = 1, LeaveSeconds = 0.45f;
constexpr float IconSize = 420, IconRow = 960, IconY = 160, IconRise = 420, IconRiseSeconds = 0.5f,
                IconLeaveSeconds = 0.15f, IconHoldSeconds = 0.1f, CrossFadeSeconds = 0.35f;

namespace {

struct Parts {
    Ref<ChestStage> stage;
    Ref<RewardedDoubleClaimPrompt> prompt;
};

// It stands on its foot, also while it breathes.
SceneObject& AddClosedChest(SceneObject& place, std::string_view kind) {
    // With the pivot at the foot, the position has to make up for the shift from the middle: (30 /
    // 256 - 0.5) * 640 = -245. The chest's box thus stays centred on its place, while scaling
    // leaves the foot where it is.
    return AddChestView(place, kind,
                        {.pivot{0.5f, ChestFoot},
                         .position{0, (ChestFoot - 0.5f) * ChestSize},
                         .size{ChestSize, ChestSize}})
        .Object();
}

SceneObject& AddIcons(SceneObject& place, const Rewards& rewards) {
    SceneObject& icons = place.AddChild("Icons");
    icons.Add<UIRect>(UIRect::Settings::Filling());
    // CrossFade looks this group up and uses it without a check, so icons must have one.
    icons.Add<OpacityGroup>();
    auto& views = icons.Add<RewardCollectionContainer>();
    views.Show(rewards, RewardStyle::Default, {.size = IconSize, .step = IconSize, .width = IconRow});
    for (const auto& view : views.Views()) view->ShowAmount();
    return icons;
}

Template MakeOverlay(std::string name, void (*addExample)(SceneObject& place)) {
    return {
        std::move(name), [addExample](SceneObject& root) {
            ChestStage& stage = AddChestStage(root);
            // The example content is added just while the canvas is being prepared. In a live
            // popup the presenter adds the real chest or icons.
            if (Canvas::IsPreparing()) addExample(stage.ChestPlace());
            root.Add<ViewOf<Parts>>({.stage = stage, .prompt = AddDoublingPrompt(root, ChestStage::HintY)});
        }};
}

// The rewards leave upwards while they fade.
Task<> RiseAway(std::vector<Ref<SceneObject>> views, float rise, float seconds, CancellationToken token) {
    const Sequence leaving = Sequence::Create();
    for (const auto& view : views) {
        UIRect& rect = *view->Find<UIRect>();
        // A view that already has a group keeps it; the others get one here, so that they can fade
        // as a whole.
        auto* const group = view->Find<OpacityGroup>();
        leaving.Join(MoveTo(rect, rect.Position() + glm::vec2(0, rise), seconds).SetEase(Ease::OutCubic));
        leaving.Join(FadeTo(group ? *group : view->Add<OpacityGroup>(), 0, seconds).SetEase(Ease::OutCubic));
    }
    // The tweens are joined, so the wait lasts as long as one of them, however many views there
    // are.
    co_await leaving.Unscaled().Wait(token);
}

Task<> CrossFade(Ref<SceneObject> from, Ref<SceneObject> to, CancellationToken token) {
    auto& arriving = *to->Find<OpacityGroup>();
    // Both sets occupy the same place, so the arriving one must be invisible before the fade
    // starts.
    arriving.SetOpacity(0);
    co_await Sequence::Create()
        .Append(FadeTo(*from->Find<OpacityGroup>(), 0, CrossFadeSeconds).SetEase(Ease::Linear))
        .Join(FadeTo(arriving, 1, CrossFadeSeconds).SetEase(Ease::Linear))
        .Unscaled()
        .Wait(token);
    // The old icons are gone after this, and callers must not use their reference again.
    from->Destroy();
}

class OverlayPresenter : public PresenterBase<Parts> {
public:
    using PresenterBase::PresenterBase;

private:
    // Replaces a presentation that is still open.
    void OnInitialize() final {
        // This static belongs to the base class, so both kinds of presentation share it, and
        // opening a milestone also closes a chest.
        static ProcessWide<Ref<ViewBehaviour>> live;
        if (*live) (*live)->Close();
        *live = View().stage->Object().FindAbove<ViewBehaviour>();
        // Initialization returns at once while the animation goes on by itself.
        PlayAndClose().Forget();
    }
    virtual Task<> Play(CancellationToken token) = 0;

    // The rewards have been paid already, so a failure only ends the animation.
    Task<> PlayAndClose() {
        co_await Attempt("ChestOverlay", Play(Token()));
        Close();
    }
};

class ChestOverlayPresenter final : public OverlayPresenter {
public:
    ChestOverlayPresenter(ViewOf<Parts>& view, ChestOverlay& about, AudioManager& audio)
        : OverlayPresenter(view), _about(about), _audio(audio) {}

private:
    Task<> Play(CancellationToken token) override {
        ChestStage& stage = *View().stage;
        SceneObject& chest = AddClosedChest(stage.ChestPlace(), _about.chest);
        co_await (_about.opensByItself ? OpenByItself(token) : OpenByTap(chest, token));
        co_await UnscaledSeconds(HoldSeconds, token);

        // With payAgain set, the prompt takes the place of the tap. A result of 1 or less means no
        // doubling and leaves the same way as a plain tap.
        if (!_about.payAgain) co_await stage.WaitForTap("tap_to_continue", token);
        if (_about.payAgain && co_await View().prompt->RequestMultiplierAsync("chest_reward_x2", token) > 1) {
            // The second payment is made before its animation, so closing the view during the wait
            // doesn't lose it. Together with the first payment it gives the factor 2 that is
            // shown.
            _about.payAgain();
            stage.ThrownRewards().AnimateMultiplyRewardsAsync(2).Forget();
            co_await UnscaledSeconds(DoubledSeconds, token);
        } else {
            _audio.PlaySound(AudioType::Button);
        }
        std::vector<Ref<SceneObject>> views;
        for (const auto& reward : stage.ThrownRewards().Views()) views.emplace_back(reward->Object());
        // Chest and background fade out before the rewards have vanished completely.
        RiseAway(std::move(views), Rise, RiseSeconds, token).Forget();
        co_await UnscaledSeconds(LeaveSeconds, token);
        // Play ends when both fades are done, and the view closes after that.
        co_await All(stage.FadeOut(token), stage.FadeChest(token)).Wait(token);
    }

    Task<> OpenByTap(Ref<SceneObject> chest, CancellationToken token) {
        ChestStage& stage = *View().stage;
        // The chest stays hidden while the background fades in, and is switched on just before it
        // flies in.
        stage.ChestPlace().SetActive(false);
        co_await stage.FadeIn(token);
        _audio.PlaySound(AudioType::PopupOpen);
        stage.ChestPlace().SetActive(true);
        co_await stage.FlyIn(_about.from, token);
        // The chest grows 4% taller and 2% narrower, then swings back, 0.7 s each way. The tween
        // has no end of its own and runs until it is killed after the tap.
        const Tween breath = ScaleTo(*chest, Inhaled, BreathSeconds)
                                 .SetEase(Ease::InOutSine)
                                 .SetLoops(Tween::Endless, Tween::Loop::Swing)
                                 .Unscaled();
        co_await stage.WaitForTap("tap_to_open", token);
        breath.Kill();
        // Killing the breath can leave the chest at any scale in between, so it is eased back to
        // its normal size.
        ScaleTo(*chest, glm::vec2(1), StillSeconds).Unscaled();

        // The shake isn't awaited: the burst starts 0.3 s after it begins.
        stage.Shake(token).Forget();
        co_await UnscaledSeconds(BurstDelay, token);
        _audio.PlaySound(AudioType::Reward);
        // Lid and rewards move at the same time here, whereas OpenByItself waits for the burst
        // before it throws the rewards.
        co_await All(stage.BurstOpen(token),
                     stage.ThrowOut(_about.rewards, RewardStyle::Default, ViewSize, token));
    }

    Task<> OpenByItself(CancellationToken token) {
        ChestStage& stage = *View().stage;
        // The background fades in while the chest is brought, and no tap is needed.
        stage.FadeIn(token).Forget();
        co_await stage.BringChest(token);
        co_await stage.BurstOpen(token);
        co_await stage.ThrowOut(_about.rewards, RewardStyle::Default, ViewSize, token);
    }

    // Held by reference, so the data must live as long as the presenter.
    ChestOverlay& _about;
    AudioManager& _audio;
};

class SeasonMilestonePresenter final : public OverlayPresenter {
public:
    SeasonMilestonePresenter(ViewOf<Parts>& view, SeasonPassPresentationContext& about, AudioManager& audio)
        : OverlayPresenter(view), _about(about), _audio(audio) {}

private:
    Task<> Play(CancellationToken token) override {
        ChestStage& stage = *View().stage;
        stage.ShineAround(IconY, _about.token, _about.light);
        // The icons are built before the place is hidden, so they are ready when it is shown again
        // after the fade.
        Ref<SceneObject> icons = AddIcons(stage.ChestPlace(), _about.rewards);
        stage.ChestPlace().SetActive(false);
        co_await stage.FadeIn(token);
        stage.ChestPlace().SetActive(true);
        co_await stage.FlyIn(_about.from, token);
        _audio.PlaySound(AudioType::Reward);
        co_await stage.BurstOpen(token);
        if (!_about.turnsInto.empty()) {
            // The exchange leaves the new icons in the variable, so the exit below moves the set
            // that is on screen. Without a second set of rewards, the first one stays.
            const auto before = std::exchange(icons, AddIcons(stage.ChestPlace(), _about.turnsInto));
            co_await CrossFade(before, icons, token);
        }
        co_await UnscaledSeconds(IconHoldSeconds, token);
        co_await stage.WaitForTap("tap_to_continue", token);
        _audio.PlaySound(AudioType::Button);
        stage.DimLight();
        // The icons rise for 0.5 s, but the stage begins to fade after 0.15 s, so the two overlap.
        RiseAway({icons}, IconRise, IconRiseSeconds, token).Forget();
        co_await UnscaledSeconds(IconLeaveSeconds, token);
        co_await stage.FadeOut(token);
    }

    SeasonPassPresentationContext& _about;
    AudioManager& _audio;
};

}  // namespace

ViewEntry ChestOverlayPopup() {
    // The empty callback counts as set, so the example takes the path with the doubling prompt.
    const ChestOverlay example{
        .rewards = {SomeReward(), CurrencyRewardInfo{CurrencyId("pu_magnet"), "pu_magnet", 1}},
        .payAgain = [] {}};
    // Duplicates are allowed so that a new overlay can open while an old one is still shown;
    // OnInitialize then closes the old one.
    return MakeView<Parts, ChestOverlayPresenter>(
        ChestOverlayViewId, ViewKind::Popup,
        MakeOverlay("ChestOverlay", [](SceneObject& place) { AddClosedChest(place, ChestOverlay().chest); }),
        {.layer = ViewLayer::Milestone, .install = Example(example), .allowsDuplicates = true});
}

ViewEntry SeasonMilestonePopup() {
    return MakeView<Parts, SeasonMilestonePresenter>(
        SeasonMilestoneViewId, ViewKind::Popup,
        MakeOverlay("SeasonMilestone", [](SceneObject& place) { AddIcons(place, {SomeReward()}); }),
        {.layer = ViewLayer::Milestone,
         .install = Example(SeasonPassPresentationContext{.rewards = {SomeReward()}}),
         .allowsDuplicates = true});
}
