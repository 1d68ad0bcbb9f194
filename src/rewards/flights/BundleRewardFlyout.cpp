/*
 * Plays the contents of a bundle as icons that hop out of a box one after another.
 * PlayBundleFlyout places each icon on the box's canvas and starts a HopOut, which moves, fades
 * and destroys it. The next hop starts as the previous icon begins to fade, and the whole ends
 * when all hops have.
 */
#include "rewards/flights/BundleRewardFlyout.h"

#include "engine/core/Random.h"
#include "engine/scene/ObjectTweens.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/OpacityGroup.h"
#include "engine/ui/UITweens.h"
#include "framework/haptics/HapticsEffectPlayer.h"
#include "rewards/views/RewardView.h"
#include "ui-framework/kit/Kit.h"

// The sizes below are for a box of this height, and scale with it.
constexpr float BoxHeight = 100;
constexpr float IconSize = 104, JumpHeight = 180, JumpArc = 70, Aside = 70, Drift = 40;
constexpr float JumpSeconds = 0.4f, HoldSeconds = 0.5f, FadeSeconds = 0.3f;
constexpr float FirstScale = 0.4f, Overshoot = 2;

static Task<> HopOut(Ref<SceneObject> icon, float size, CancellationToken token) {
    UIRect& rect = *icon->Find<UIRect>();
    const glm::vec2 top = rect.Position() + size * glm::vec2(Random::Get().Float(-Aside, Aside), JumpHeight);
    // Jumping and growing share the first 0.4 seconds; after a rest of 0.5, fading and drifting
    // share the last 0.3.
    co_await Sequence::Create()
        .Append(Tween::Jump([&rect] { return rect.Position(); },
                            [&rect](glm::vec2 position) { rect.SetPosition(position); }, top, JumpArc * size,
                            1, JumpSeconds)
                    .LinkTo(rect))
        .Join(ScaleTo(*icon, glm::vec2(1), JumpSeconds).SetEase(Ease(Ease::OutBack, Overshoot)))
        .AppendPause(HoldSeconds)
        .Append(FadeTo(*icon->Find<OpacityGroup>(), 0, FadeSeconds))
        .Join(MoveTo(rect, top + glm::vec2(0, Drift * size), FadeSeconds))
        .Unscaled()
        .Wait(std::move(token));
    // The icon may have been destroyed with its canvas during the wait.
    if (icon) icon->Destroy();
}

Task<> PlayBundleFlyout(BundleRewardInfo bundle, Ref<UIRect> box, CancellationToken token,
                        const HapticEffect* rewardHaptic) {
    // The box must exist at the start. A height of 150 gives 1.5, so icons measure 156 and jump
    // 270 high.
    const float size = box->Size().y / BoxHeight;
    std::vector<AnyTask> hops;
    for (const RewardInfo& reward : bundle.contents) {
        // Waits 0.9 seconds, the jump and the rest, but not the fade, so neighbouring icons
        // overlap briefly.
        if (!hops.empty()) co_await UnscaledSeconds(JumpSeconds + HoldSeconds, token);
        // If the box has gone during the pause, no more icons start, but those already out are
        // still awaited below.
        if (!box) break;
        SceneObject& canvas = box->Object().FindAbove<Canvas>()->Object();
        // The icon belongs to the canvas, not the box, so the box's middle is converted from
        // screen to canvas coordinates.
        SceneObject& icon = AddFlyingIcon(
            canvas, reward,
            Kit::Middle(glm::vec2(IconSize * size), canvas.ToLocal(box->ScreenPoint({0.5f, 0.5f}))));
        icon.Add<OpacityGroup>();
        icon.SetScale(FirstScale);
        Scenes::Get().Services().Get<HapticsEffectPlayer>().Play(rewardHaptic);
        hops.emplace_back(HopOut(icon, size, token));
    }
    co_await All(std::move(hops));
}
