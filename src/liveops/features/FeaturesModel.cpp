/*
 * Answers each query from the configuration and the player's level as they are at that moment, and
 * stores nothing between calls.
 */
#include "liveops/features/FeaturesModel.h"

#include "SharedCode/Configs/SharedGameConfig.h"
#include "liveops/levels/ILevelProgressionService.h"

Result<FeatureInfo, FeaturesInfoError> FeaturesModel::GetFeature(const FeatureId& id) const {
    using Feature = Result<FeatureInfo, FeaturesInfoError>;
    const auto config = _gameConfig.GetConfig();
    if (!config) return Feature::Failure(FeaturesInfoError::ConfigIsNotAvailable);
    const auto feature = config->featuresConfig.Find(id);
    if (!feature) return Feature::Failure(FeaturesInfoError::FeatureNotFound);
    // The unlock level itself counts: with unlockLevel 5, level 4 is locked and level 5 is
    // unlocked.
    const bool isUnlocked = _levels.GetCurrentLevelNumber() >= feature->unlockLevel;
    return Feature::Success({id, feature->unlockLevel, isUnlocked, feature->isEnabled});
}
