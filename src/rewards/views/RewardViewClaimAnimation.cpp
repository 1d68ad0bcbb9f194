/*
 * Plays a claim on a copy of a reward view that rises by 100 and fades out within half a second.
 * The view itself isn't changed, so the caller may hide or reuse it, and the copy destroys itself
 * at the end.
 */
#include "rewards/views/RewardViewClaimAnimation.h"

#include "engine/scene/SceneObject.h"
#include "engine/ui/OpacityGroup.h"
#include "engine/ui/UITweens.h"
#include "rewards/views/RewardView.h"

constexpr glm::vec2 Rise{0, 100};
constexpr float ClaimSeconds = 0.5f;

void PlayClaimAnimation(const RewardView& view, UIRect& parent) {
    // Measured from the view, since the copy gets another parent and with it another coordinate
    // space.
    const glm::vec2 place = parent.Object().ToLocal(glm::vec2(view.Object().WorldPosition()));
    SceneObject& copy = view.Object().CopyLook(parent.Object());
    UIRect& rect = *copy.Find<UIRect>();
    rect.SetAnchors(glm::vec2(0.5f), glm::vec2(0.5f));
    rect.SetSize(view.Object().Find<UIRect>()->Size());
    // The anchors are in the parent's middle, so the position has to be relative to that point.
    rect.SetPosition(place - parent.Middle());
    auto* const group = copy.Find<OpacityGroup>();
    Sequence::Create()
        .Append(MoveTo(rect, rect.Position() + Rise, ClaimSeconds).SetEase(Ease::InSine))
        .Join(FadeTo(group ? *group : copy.Add<OpacityGroup>(), 0, ClaimSeconds).SetEase(Ease::InSine))
        .LinkTo(copy)
        .OnComplete([&copy] { copy.Destroy(); });
}
