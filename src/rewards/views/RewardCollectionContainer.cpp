/*
 * Lays out reward views in a centred row and runs their animations, one by one for collecting and
 * together for multiplying. No list of views is stored: Views searches the objects below each
 * time, so it also finds those of earlier Show calls.
 */
#include "rewards/views/RewardCollectionContainer.h"

#include "engine/scene/SceneObject.h"
#include "ui-framework/kit/Kit.h"

#include <algorithm>

void RewardCollectionContainer::Show(const Rewards& rewards, RewardStyle style, Row row) {
    const float last = float(rewards.size()) - 1;
    // Three rewards of size 100 and step 120 span 340. In a width of 250 the scale is about 0.74,
    // which puts the middles at -88, 0 and 88. An infinite width gives 1, and an empty list never
    // enters the loop.
    const float scale = std::min(row.width / (row.step * last + row.size), 1.0f);
    for (std::size_t i = 0; i < rewards.size(); ++i)
        AddRewardView(
            Object(), rewards[i], style,
            Kit::Middle(glm::vec2(scale * row.size), {scale * row.step * (float(i) - last / 2), 0}));
}

std::vector<Ref<RewardView>> RewardCollectionContainer::Views() const {
    const auto views = Object().FindAllBelow<RewardView>(true);
    return {views.begin(), views.end()};
}

void RewardCollectionContainer::Dispose() {
    for (const auto& view : Views()) view->Object().Destroy();
}

Task<> RewardCollectionContainer::AnimateCollectRewardsAsync() {
    // The list is gathered before the first wait, and a view may be destroyed during a flight, so
    // each reference is checked when its turn comes.
    for (const auto& view : Views())
        if (view) co_await view->Animate();
}

Task<> RewardCollectionContainer::AnimateMultiplyRewardsAsync(int multiplier) {
    std::vector<AnyTask> counting;
    // Gathers the tasks of all views before waiting, so the counts overlap.
    for (const auto& view : Views()) counting.emplace_back(view->AnimateMultiplier(multiplier));
    co_await All(std::move(counting));
}

RewardCollectionContainer& AddRewardRow(SceneObject& parent, UIRect::Settings place, const Rewards& rewards,
                                        RewardCollectionContainer::Row row) {
    SceneObject& object = parent.AddChild("Rewards");
    object.Add<UIRect>(place);
    auto& container = object.Add<RewardCollectionContainer>();
    container.Show(rewards, RewardStyle::Default, row);
    return container;
}
