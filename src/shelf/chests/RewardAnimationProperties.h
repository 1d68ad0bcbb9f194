#pragma once

#include <algorithm>
#include <string>
#include <vector>

// What a presentation of rewards is about.
enum class AnimationOrigin { StarChest, LevelChest, SeasonPass, DailyMission };

// The clips of a chest and the times of its presentation, in seconds.
struct RewardAnimationProperties {
    AnimationOrigin animationOrigin = AnimationOrigin::LevelChest;
    std::string appearAnimationName = "appear_level", idleAnimationName = "idle_closed_level",
                openAnimationName = "burst_open_level", idleOpenedAnimationName = "idle_open_level";
    float appearAnimationDuration = 0.45f, idleClosedDuration = 0.2f;
    float openAnimationBeforeOpenDuration = 0.1f, openAnimationAfterOpenDuration = 0.5f;
    float idleOpenedDuration = 0.15f;
    float rewardJumpDuration = 0.4f, delayBetweenRewardSpawns = 0.08f, holdAfterLastReward = 0.35f;
    float overlayFadeInDuration = 0.2f, overlayFadeOutDuration = 0.2f;
};

struct RewardAnimationPropertiesRegistry {
    std::vector<RewardAnimationProperties> entries;

    // The first entry of that origin, or null.
    const RewardAnimationProperties* Get(AnimationOrigin origin) const {
        const auto found = std::ranges::find(entries, origin, &RewardAnimationProperties::animationOrigin);
        return found == entries.end() ? nullptr : &*found;
    }
};
