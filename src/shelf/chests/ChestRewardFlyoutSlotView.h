#pragma once

#include "engine/core/Tween.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "engine/ui/UIRect.h"

#include <string>

class Image;
class OpacityGroup;
class UIText;

// A small slot with any picture and a text, such as a season's reward on its way from the bar.
class ChestRewardFlyoutSlotView final : public Component {
public:
    struct Settings {
        Ref<Image> icon;
        Ref<UIText> amountText;
    };
    explicit ChestRewardFlyoutSlotView(Settings settings) : _settings(std::move(settings)) {}

    // Hides the icon without a picture, and the label if it is empty.
    void BindWithCustomAmountLabel(const Sprite& picture, std::string amountLabel);
    // Shows the amount as "x3", and a single one only on request.
    void Bind(const Sprite& picture, int amount, bool showAmountEvenIfOne = false);
    // Doubles the amount of Bind() while the text swells.
    void AnimateAmountX2();

    UIRect& SlotRect() const;
    Sprite IconSprite() const;
    // Added lazily.
    OpacityGroup& EnsureRootCanvasGroup();

private:
    Settings _settings;
    int _currentAmount = 1;
    Tween _doubling;
};

ChestRewardFlyoutSlotView& AddRewardFlyoutSlot(SceneObject& parent, UIRect::Settings place);
