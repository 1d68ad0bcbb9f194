#pragma once

#include "core-play/model/ElementColor.h"
#include "framework/time/DateTime.h"
#include "liveops/features/LiveOpsCollectEventConfigProvider.h"

#include <algorithm>
#include <optional>
#include <string>
#include <vector>

enum class CollectEventPhase { None, Active, Cooldown };

// Snapshot of a collect event. Balls of its colour yield gems, which fill reward tiers in order.
struct CollectEvent {
    int run = 0;  // unique for each run
    CollectEventId id;
    std::optional<ElementColor> color;
    std::string gemAssetId;
    bool isActive = false;  // false during the cooldown, which ends at `endTime`
    DateTime startTime, endTime;
    std::vector<CollectEventTierDefinition> tiers;
    int tier = 0;  // the tier in progress, or tiers.size() when all are complete
    int gems = 0;  // in the current tier

    CollectEventPhase Phase() const {
        return isActive ? CollectEventPhase::Active : CollectEventPhase::Cooldown;
    }
    bool IsCompleted() const { return tier >= int(tiers.size()); }
    // nullptr when all are complete.
    const CollectEventTierDefinition* TryGetCurrentTier() const {
        return IsCompleted() ? nullptr : &tiers[std::size_t(tier)];
    }
    TimeSpan TimeLeft(DateTime now) const { return std::max(endTime - now, TimeSpan{}); }
    // Returns a copy with different progress.
    CollectEvent At(int otherTier, int otherGems) const {
        CollectEvent event = *this;
        event.tier = otherTier;
        event.gems = otherGems;
        return event;
    }
};

// Progress before and after the latest gems.
struct CollectEventLevelResult {
    int tierBefore = 0, gemsBefore = 0;
    int tierAfter = 0, gemsAfter = 0;
    std::vector<RewardId> completedTierRewards = {};
    bool eventCompleted = false;
};
