#pragma once

#include "rewards/views/RewardView.h"

#include <limits>
#include <vector>

// Shows rewards below its object and animates them together.
class RewardCollectionContainer final : public Component {
public:
    // Side by side around the middle, all of them smaller if they are wider than the row.
    struct Row {
        float size;
        float step = 0;  // between two middles; 0 if the layout of the object places them
        float width = std::numeric_limits<float>::infinity();
    };

    // Earlier rewards stay.
    void Show(const Rewards& rewards, RewardStyle style, Row row);
    std::vector<Ref<RewardView>> Views() const;
    void Dispose();

    // One after another.
    Task<> AnimateCollectRewardsAsync();
    // All at once.
    Task<> AnimateMultiplyRewardsAsync(int multiplier);
};

// Adds a row of rewards in the default style.
RewardCollectionContainer& AddRewardRow(SceneObject& parent, UIRect::Settings place, const Rewards& rewards,
                                        RewardCollectionContainer::Row row);
