/*
 * Asks the player to claim a reward as it is or to double it with an ad, and returns 1 or 2. Each
 * request shows the prompt, then loops over waiting for a click and, for doubling, watching the
 * ad, until there is a valid answer. A lasting prompt stays visible and only has its buttons
 * switched, while the other kind animates in and out and is inactive between requests.
 */
#include "rewards/claims/RewardedDoubleClaimPrompt.h"

#include "ads-analytics/AdsManager.h"
#include "engine/container/Resolver.h"
#include "engine/core/Guard.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/OpacityGroup.h"
#include "ui-framework/animation/UITweenModules.h"
#include "ui-framework/kit/Kit.h"

constexpr const char* DefaultPlacement = "reward_claim_2x";
constexpr float OutSeconds = 0.14f;

RewardedDoubleClaimPrompt& AddDoublingPrompt(SceneObject& view, float toMiddle, bool isLasting) {
    SceneObject& buttons = view.AddChild("Doubling");
    buttons.Add<UIRect>(Kit::Middle({1080, 200}, {0, toMiddle}));
    const auto doubled = Kit::AddButton(buttons, "x2", Kit::Middle({400, 160}, {-240, 0}),
                                        {.tones = Kit::IronBlue, .icon = "hud/icon_ad", .rests = true});
    const auto claim = Kit::AddButton(buttons, "claim", Kit::Middle({472, 160}, {216, 0}), {.rests = true});
    auto& prompt =
        buttons.Add<RewardedDoubleClaimPrompt>({.claim = claim, .doubled = doubled, .isLasting = isLasting});
    // A lasting prompt gets no opacity group or tweens, so SetShown and OnCreate must check
    // isLasting before they look for them.
    if (isLasting) return prompt;
    buttons.Add<OpacityGroup>();
    buttons.Add<UITweenFade>(
        {.anim{.useUnscaledTime = true}, .hideSeconds = OutSeconds, .ease = Ease::OutQuad});
    buttons.Add<UITweenScale>({.anim{.useUnscaledTime = true},
                               .hideSeconds = OutSeconds,
                               .showFrom = 0.7f,
                               .hideTo = 0.9f,
                               .showEase = Ease::OutBack});
    buttons.SetActive(false);
    return prompt;
}

void RewardedDoubleClaimPrompt::Inject(Resolver& from) {
    from.Fill(_ads);
}

void RewardedDoubleClaimPrompt::OnCreate() {
    if (_settings.isLasting) return SetShown(false);
    // Hiding only starts the animations; the object is deactivated when the fade has finished.
    Listen(Object().Find<UITweenFade>()->OnHideComplete, [this] { Object().SetActive(false); });
}

void RewardedDoubleClaimPrompt::SetShown(bool isShown) {
    if (_settings.isLasting) {
        for (const auto& button : {_settings.claim, _settings.doubled}) button->SetInteractable(isShown);
        return;
    }
    Object().Find<OpacityGroup>()->SetInteractable(isShown);
    if (isShown) {
        // Activating an object that is still active would change nothing, so it is switched off
        // first.
        Object().SetActive(false);  // it may still be on its way out
        Object().SetActive(true);
    } else {
        for (UIAnimBase* part : Object().FindAll<UIAnimBase>()) part->Hide();
    }
}

// An exception from the ad counts as not watched, which makes the caller ask again instead of
// failing the claim.
Task<bool> RewardedDoubleClaimPrompt::WatchToItsEnd(std::string placement, CancellationToken token) {
    try {
        co_return co_await _ads->ShowRewardedAd(std::move(placement)).Wait(std::move(token));
    } catch (const std::exception&) {
        LogCaught("RewardedDoubleClaimPrompt");
    }
    co_return false;
}

Task<int> RewardedDoubleClaimPrompt::RequestMultiplierAsync(std::string placement, CancellationToken token) {
    // Hides the prompt on every way out, including exceptions. The Ref is checked because the
    // prompt may be destroyed while the request is waiting.
    struct Shown {
        Ref<RewardedDoubleClaimPrompt> prompt;
        explicit Shown(RewardedDoubleClaimPrompt& shown) : prompt(shown) { shown.SetShown(true); }
        ~Shown() {
            if (prompt) prompt->SetShown(false);
        }
    };
    const Shown shown(*this);
    if (placement.empty()) placement = DefaultPlacement;
    // Declared before the subscriptions whose callbacks refer to it, so it outlives them.
    enum class Answer { None, Claim, Double } answer = Answer::None;
    const Subscription claims = _settings.claim->OnClicked.Subscribe([&] { answer = Answer::Claim; });
    const Subscription doubles = _settings.doubled->OnClicked.Subscribe([&] { answer = Answer::Double; });
    // Doubling is possible only while no answer is pending and an ad is ready. It runs again
    // whenever availability changes, so the button can come on or go off during the wait.
    const auto showAvailable = [&] {
        _settings.doubled->SetInteractable(answer == Answer::None && _ads->CanShowRewardedAd(placement));
    };
    const Subscription changes = _ads->OnRewardedAdAvailableChanged.Subscribe(showAvailable);
    for (;;) {
        // Clears the Double left over from a failed round; otherwise the wait below would end at
        // once.
        answer = Answer::None;
        _settings.claim->SetInteractable(true);
        showAvailable();
        co_await Until([&] { return answer != Answer::None; }, token);
        if (answer == Answer::Claim) co_return 1;
        _settings.claim->SetInteractable(false);
        // The answer is now Double, so this disables the button, and an ad becoming available
        // during playback can't enable it again.
        showAvailable();
        // After an ad that is closed early the loop starts over, and a click on claim then returns
        // 1.
        if (co_await WatchToItsEnd(placement, token)) co_return 2;
    }
}
