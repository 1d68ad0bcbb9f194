#pragma once

#include "rewards/views/RewardView.h"

#include <functional>
#include <string>
#include <string_view>
#include <vector>

// The views of one style, by the asset ids of their rewards.
struct RewardStyleLibrary {
    struct Item {
        std::string assetId;
        std::function<RewardView&(SceneObject& parent, const RewardInfo& reward, UIRect::Settings place)> add;
    };
    std::string style = "default";  // in lower case
    std::vector<Item> currencyRewards = {}, bundleRewards = {};
};

// Chooses the view of a reward by the name of a style. What a style lacks is shown as in the style "default".
class RewardLibrary {
public:
    explicit RewardLibrary(std::vector<RewardStyleLibrary> styles) : _styles(std::move(styles)) {}

    // Returns null if the default style has no view for it either. Ignores the case of the style.
    RewardView* Create(SceneObject& parent, const RewardInfo& reward, std::string_view style,
                       UIRect::Settings place) const;

private:
    const RewardStyleLibrary::Item* Find(std::string_view style, const RewardInfo& reward) const;

    std::vector<RewardStyleLibrary> _styles;
};
