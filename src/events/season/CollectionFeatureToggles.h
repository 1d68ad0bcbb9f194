#pragma once

#include "liveops/features/FeatureIds.h"
#include "liveops/features/FeaturesModel.h"

// Hides content of features that are disabled in the configuration. Unlike a feature's own screens, it
// doesn't depend on the player's progress.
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
