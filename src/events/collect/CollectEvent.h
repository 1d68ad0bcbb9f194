#pragma once

#include "core-play/model/ElementColor.h"
#include "framework/time/DateTime.h"
#include "liveops/features/CollectEventConfigProvider.h"

#include <optional>
#include <string>
#include <vector>

// A collect event as it stands at one moment. Balls of its colour become gems, and gems fill one tier after
// the other, each with a reward.
struct CollectEvent {
    int run = 0;  // no two have the same
    CollectEventId id;
    std::optional<ElementColor> color;
    std::string gemAssetId;
    bool isActive = false;  // otherwise it is over, and the next one begins at `endTime`
    DateTime endTime;
    std::vector<CollectEventTierDefinition> tiers;
    int tier = 0;  // the one that is being filled, or their number
    int gems = 0;  // in it

    bool IsCompleted() const { return tier >= int(tiers.size()); }
    // The same event at another point of its way.
    CollectEvent At(int otherTier, int otherGems) const {
        CollectEvent event = *this;
        event.tier = otherTier;
        event.gems = otherGems;
        return event;
    }
};

// The way that gems have gone when they came in.
struct CollectEventGain {
    int tierBefore = 0, gemsBefore = 0;
    int tierAfter = 0, gemsAfter = 0;
};
