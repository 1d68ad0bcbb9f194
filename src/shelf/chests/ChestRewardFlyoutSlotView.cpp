/*
 * Fills a reward slot with a picture and an amount label, and can double the amount in an
 * animation. Bind turns a number into a label and passes it to BindWithCustomAmountLabel, while
 * _currentAmount keeps the number for AnimateAmountX2. AddRewardFlyoutSlot builds a slot with the
 * parts that the component uses.
 */
#include "shelf/chests/ChestRewardFlyoutSlotView.h"

#include "engine/core/ClampedCount.h"
#include "engine/scene/ObjectTweens.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/OpacityGroup.h"
#include "ui-framework/kit/Kit.h"

#include <algorithm>

constexpr float SwollenScale = 1.2f, HalfSeconds = 0.3f;

static std::string AmountText(int amount) {
    return fmt::format("x{}", amount);
}

void ChestRewardFlyoutSlotView::BindWithCustomAmountLabel(const Sprite& picture, std::string amountLabel) {
    if (_settings.icon) {
        _settings.icon->SetSprite(picture);
        _settings.icon->Object().SetActive(bool(picture));
    }
    if (!_settings.amountText) return;
    // Has to read the string before it is moved away below.
    _settings.amountText->Object().SetActive(!amountLabel.empty());
    _settings.amountText->SetText(std::move(amountLabel));
}

void ChestRewardFlyoutSlotView::Bind(const Sprite& picture, int amount, bool showAmountEvenIfOne) {
    // An amount of 0 or less counts as 1, yet the next line tests the original amount, so it is
    // shown only on request, as x1.
    _currentAmount = std::max(amount, 1);
    const bool isShown = amount > 1 || showAmountEvenIfOne;
    BindWithCustomAmountLabel(picture, isShown ? AmountText(_currentAmount) : "");
}

void ChestRewardFlyoutSlotView::AnimateAmountX2() {
    if (!_settings.amountText) return;
    // Widened first, since doubling an int above 1073741823 would overflow. The number changes at
    // once, so two quick calls turn 3 into 12 even though the first tween is killed.
    _currentAmount = ClampedCount(std::int64_t(_currentAmount) * 2);
    SceneObject& label = _settings.amountText->Object();
    label.SetActive(true);
    _doubling.Kill();
    _doubling = Sequence::Create()
                    .Append(ScaleTo(label, glm::vec2(SwollenScale), HalfSeconds))
                    .AppendCall([this] { _settings.amountText->SetText(AmountText(_currentAmount)); })
                    .Append(ScaleTo(label, glm::vec2(1), HalfSeconds))
                    .Unscaled()
                    .LinkTo(label);
}

UIRect& ChestRewardFlyoutSlotView::SlotRect() const {
    // Needs a UIRect on the object, as AddRewardFlyoutSlot provides.
    return *Object().Find<UIRect>();
}

Sprite ChestRewardFlyoutSlotView::IconSprite() const {
    return _settings.icon ? _settings.icon->GetSprite() : Sprite();
}

OpacityGroup& ChestRewardFlyoutSlotView::EnsureRootCanvasGroup() {
    auto* const group = Object().Find<OpacityGroup>();
    return group ? *group : Object().Add<OpacityGroup>();
}

ChestRewardFlyoutSlotView& AddRewardFlyoutSlot(SceneObject& parent, UIRect::Settings place) {
    SceneObject& slot = parent.AddChild("RewardSlot");
    slot.Add<UIRect>(place);
    // A height of 100 gives a text size of 25 and a label box 33 high.
    const float size = place.size.y;
    const auto icon = Kit::AddIcon(slot, {}, UIRect::Settings::Filling());
    const auto text = Kit::AddText(slot, {}, Kit::TextLook{.size = 0.25f * size}.Edged(),
                                   Kit::Middle({place.size.x, 0.33f * size}, {0, -0.5f * size}));
    return slot.Add<ChestRewardFlyoutSlotView>({.icon = icon, .amountText = text});
}
