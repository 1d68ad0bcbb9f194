#pragma once

#include "liveops/features/FeatureIds.h"
#include "liveops/features/FeaturesModel.h"

// Switches that hide what belongs to a feature which the game doesn't have at the moment. Unlike the
// feature's own screens they don't wait until the player has reached it.
class CollectionFeatureToggles {
public:
    explicit CollectionFeatureToggles(IFeaturesModel& features) : _features(features) {}

    bool IsEnabled(const FeatureId& id) const {
        const auto feature = _features.GetFeature(id);
        return feature && feature.Value().isEnabled;
    }
    bool SeasonCollectiblesEnabled() const { return IsEnabled(FeatureIds::Season); }

private:
    IFeaturesModel& _features;
};
