#include "ui-framework/kit/StackedCard.h"

#include "engine/core/ProcessWide.h"
#include "engine/scene/Ref.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Canvas.h"
#include "ui-framework/animation/UITweenModules.h"

#include <algorithm>
#include <vector>

// Lowest first.
static std::vector<Ref<StackedCard>>& OpenCards() {
    static ProcessWide<std::vector<Ref<StackedCard>>> cards;
    std::erase(*cards, nullptr);  // what went with its scene
    return *cards;
}

void StackedCard::PlayIn() {
    auto& cards = OpenCards();
    const auto above =
        std::ranges::upper_bound(cards, Order(), {}, [](const auto& card) { return card->Order(); });
    cards.insert(above, *this);
    ShowTopmost();
}

Task<> StackedCard::PlayOut() {
    std::erase(OpenCards(), this);
    ShowTopmost();
    co_return;
}

void StackedCard::ShowTopmost() {
    const auto& cards = OpenCards();
    for (const auto& card : cards) card->SetCovered(card != cards.back());
}

int StackedCard::Order() const {
    return Object().FindAbove<Canvas>()->Order();
}

void StackedCard::SetCovered(bool isCovered) {
    if (std::exchange(_isCovered, isCovered) == isCovered) return;
    auto& fade = *Object().Find<UITweenFade>();
    isCovered ? fade.Hide() : fade.Show();
}
