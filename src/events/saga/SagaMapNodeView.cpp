/*
 * Builds the nodes of the saga road and animates them. AddSagaMapNode picks a sprite by kind, then
 * adds either a level number or a chest with a capsule of its rewards, and hands the chest and
 * capsule to the SagaMapNodeView. Both may be unset, so OpenChest and ShowEmpty check them. The
 * animations don't scale the object: they write `_punch` and `_press`, whose product Swelling
 * returns.
 */
#include "events/saga/SagaMapNodeView.h"

#include "engine/scene/SceneObject.h"
#include "engine/ui/OpacityGroup.h"
#include "engine/ui/UIList.h"
#include "engine/ui/UITweens.h"
#include "rewards/views/ChestView.h"
#include "rewards/views/RewardView.h"
#include "ui-framework/kit/Kit.h"

constexpr float Width = 262;  // size at the player's node; other lengths are relative to it
constexpr float NumberSize = 0.27f * Width, NumberUp = 6 / 256.0f * Width;
constexpr float NumberWidth = 0.5f * Width;  // of the node's white middle
constexpr float CrownHeight = Width / 8;     // crystals and stars rise above the node's square
constexpr float ChestSize = 0.74f * Width, ChestUp = 0.26f * Width;
constexpr float RewardSize = 80, RewardGap = 14, CapsuleHeight = 104;
constexpr float PunchScale = 0.07f, PunchRise = 0.066f, PunchFall = 0.154f;
constexpr float FadeSeconds = 0.2f, ClaimedOpacity = 0.55f;  // of a chest's contents

struct NodeLook {
    const char* sprite;
    Color number;
};
static NodeLook LookOf(SagaMapNodeKind kind) {
    switch (kind) {
        case SagaMapNodeKind::Bonus:
            return {"saga/node_bonus", Kit::Green.deep};
        case SagaMapNodeKind::Default:
            return {"saga/node_default", Crystal::Blue.deep};
        case SagaMapNodeKind::Difficult:
            return {"saga/node_difficult", Kit::Hard.deep};
        case SagaMapNodeKind::SuperDifficult:
            return {"saga/node_super_difficult", Kit::Extreme.deep};
        // The color is only a filler, as a reward node draws no number.
        case SagaMapNodeKind::Reward:
            return {"saga/node_reward", White};
        case SagaMapNodeKind::Unavailable:
            break;
    }
    // Also reached by a value outside the enum, so a look is always returned.
    return {"saga/node_unavailable", Kit::Off.text};
}

// Expands bundles into their contents.
static Rewards ContentsOf(const Rewards& rewards) {
    Rewards contents;
    for (const RewardInfo& reward : rewards) {
        const auto* bundle = std::get_if<BundleRewardInfo>(&reward);
        if (bundle && !bundle->contents.empty())
            contents.insert(contents.end(), bundle->contents.begin(), bundle->contents.end());
        else
            contents.push_back(reward);
    }
    return contents;
}

static OpacityGroup& AddContents(SceneObject& node, const Rewards& contents) {
    // Leaves 28 units free at both ends. Two rewards give 2 * 94 + 14 + 28 = 230, with centers at
    // 68 and 162, so the last one ends at 202.
    const float width = float(contents.size()) * (RewardSize + RewardGap) + RewardGap + 28;
    SceneObject& capsule = node.AddChild("Contents");
    capsule.Add<UIRect>({.pivot{0, 0.5f}, .position{Width / 2 - 16, ChestUp}, .size{width, CapsuleHeight}});
    auto& group = capsule.Add<OpacityGroup>();
    Kit::AddPanel(capsule, UIRect::Settings::Filling(), CapsuleHeight / 2, 8);
    for (std::size_t i = 0; i < contents.size(); ++i) {
        const float x = 14 + RewardGap + RewardSize / 2 + float(i) * (RewardSize + RewardGap);
        AddRewardView(capsule, contents[i], RewardStyle::Default,
                      Kit::At({x, CapsuleHeight / 2}, glm::vec2(RewardSize)));
    }
    return group;
}

SagaMapNodeView& AddSagaMapNode(SceneObject& road, const SagaMapNode& node) {
    const NodeLook look = LookOf(node.kind);
    SceneObject& object = road.AddChild("Node");
    object.Add<UIRect>({.anchorMin{0.5f, 0}, .anchorMax{0.5f, 0}, .size{Width, Width}});
    object.Add<OpacityGroup>();
    // The sprite is taller than the square by the crown and moved up by half of it, which keeps
    // its bottom edge on the square's.
    Kit::AddIcon(object, look.sprite, Kit::Middle({Width, Width + CrownHeight}, {0, CrownHeight / 2}))
        ->SetCatchesTouches(true);
    SagaMapNodeView::Settings parts;
    if (node.kind != SagaMapNodeKind::Reward) {
        Kit::AddText(object, {}, Kit::TextLook{.size = NumberSize}.In(look.number),
                     Kit::Middle({NumberWidth, Width / 2}, {0, NumberUp}))
            ->SetText(std::to_string(node.levelNumber));
    } else {
        const char* const usual = "saga_1";
        // A style that names no chest falls back to the usual one, so a reward node has a chest
        // whatever its rule says.
        parts.chest = AddChestView(object, ChestView::IsChest(node.style) ? node.style : usual,
                                   Kit::Middle(glm::vec2(ChestSize), {0, ChestUp}));
        if (!node.rewards.empty()) parts.contents = AddContents(object, ContentsOf(node.rewards));
    }
    return object.Add<SagaMapNodeView>(parts);
}

// Swells to 1.07 and back within 0.22 s. It has its own factor, so it can overlap a press: at its
// peak on a pressed node the result is 1.07 * 0.92, about 0.98.
void SagaMapNodeView::Punch() {
    const auto swell = [this](float scale) { _punch = scale; };
    Sequence::Create()
        .Append(Tween::Between(1, 1 + PunchScale, PunchRise, swell).SetEase(Ease::OutSine))
        .Append(Tween::Between(1 + PunchScale, 1, PunchFall, swell).SetEase(Ease::InSine))
        .Unscaled()
        .LinkTo(*this);
}

void SagaMapNodeView::PressTo(float scale, float seconds) {
    // Two press tweens would both write `_press`. The new one starts from the current value, so a
    // release halfway through a press, at 0.96, returns to 1 without a jump.
    _pressTween.Kill();
    _pressTween =
        Tween::To([this] { return _press; }, [this](float press) { _press = press; }, scale, seconds)
            .SetEase(Ease::Linear)
            .Unscaled()
            .LinkTo(*this);
}

Task<> SagaMapNodeView::OpenChest(CancellationToken token) {
    // The fade isn't awaited and runs beside the chest's opening, which alone decides when the
    // task ends. It stops at the opacity ShowEmpty sets at once.
    if (_settings.contents) FadeTo(*_settings.contents, ClaimedOpacity, FadeSeconds).Unscaled();
    if (_settings.chest) co_await _settings.chest->Open(token);
}

void SagaMapNodeView::ShowEmpty() {
    if (_settings.chest) _settings.chest->ShowEmpty();
    if (_settings.contents) _settings.contents->SetOpacity(ClaimedOpacity);
}
