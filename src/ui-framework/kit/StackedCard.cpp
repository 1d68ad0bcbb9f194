#include "ui-framework/kit/StackedCard.h"

#include "engine/core/ProcessWide.h"
#include "engine/scene/Ref.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/OpacityGroup.h"
#include "ui-framework/animation/UITweenModules.h"
#include "ui-framework/kit/Tones.h"

#include <algorithm>
#include <ranges>
#include <vector>

// From bottom to top, including closing ones.
static std::vector<Ref<StackedCard>>& Cards() {
    static ProcessWide<std::vector<Ref<StackedCard>>> cards;
    std::erase(*cards, nullptr);  // destroyed with their scene
    return *cards;
}

void StackedCard::PlayIn() {
    auto& cards = Cards();
    for (const auto& card : cards) _darkness = std::max(_darkness, card->_darkness);
    const auto above =
        std::ranges::upper_bound(cards, Order(), {}, [](const auto& card) { return card->Order(); });
    cards.insert(above, *this);
    DarkenTo(1, Object().Find<UITweenFade>()->ShowDuration(), Ease::OutQuad);
    ShowTopmost();
    ShareDarkness();
}

// Brightens slowly at first, because the next popup often opens a frame later.
Task<> StackedCard::PlayOut() {
    _isLeaving = true;
    DarkenTo(0, Object().Find<UITweenFade>()->HideDuration(), Ease::InOutQuad);
    ShowTopmost();
    co_return;
}

void StackedCard::DarkenTo(float darkness, float seconds, Ease ease) {
    Tween::KillAll(*this);
    Tween::To([this] { return _darkness; }, [this](float value) { _darkness = value; }, darkness, seconds)
        .SetEase(ease)
        .Unscaled()
        .LinkTo(*this);
}

void StackedCard::ShowTopmost() {
    bool isCovered = false;
    for (const auto& card : Cards() | std::views::reverse) {
        if (card->_isLeaving) continue;
        card->SetCovered(isCovered);
        isCovered = true;
    }
}

// Each dim is as opaque as its card, and the lowest one adds what the whole stack still lacks. That way
// covered cards darken smoothly, while the screen behind them stays evenly dimmed.
void StackedCard::ShareDarkness() {
    float darkness = 0;
    for (const auto& card : Cards()) darkness = std::max(darkness, card->_darkness);
    float light = 1 - Kit::DimOpacity * darkness;  // passes through the remaining dims
    for (const auto& card : Cards() | std::views::reverse) {
        const float missing = 1 - light;
        const float own = card->Object().Find<OpacityGroup>()->Opacity() * Kit::DimOpacity;
        const float dim = card == Cards().front() ? missing : std::min(own, missing);
        card->_settings.dim->SetOpacity(dim);
        light /= 1 - dim;
    }
}

int StackedCard::Order() const {
    return Object().FindAbove<Canvas>()->Order();
}

void StackedCard::SetCovered(bool isCovered) {
    if (std::exchange(_isCovered, isCovered) == isCovered) return;
    auto& fade = *Object().Find<UITweenFade>();
    if (isCovered) return fade.Hide();
    fade.Show();
    // The second tap of a double tap was meant for the card above.
    for (Button* button : Object().FindAllBelow<Button>()) button->Rest();
}
