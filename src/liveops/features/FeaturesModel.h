#pragma once

#include "SharedCode/Ids.h"
#include "framework/Result.h"
#include "framework/config/IConfigProvider.h"
#include "liveops/features/FeatureIds.h"

class ILevelProgressionService;
struct SharedGameConfig;

// State of a feature. Even if the player's level has unlocked it, the configuration can disable it.
struct FeatureInfo {
    FeatureId id;
    int unlockLevel = 0;
    bool isUnlocked = false;
    bool isEnabled = false;
};

enum class FeaturesInfoError { ConfigIsNotAvailable = 1, FeatureNotFound };
ENUM_NAMES(FeaturesInfoError, ConfigIsNotAvailable, FeatureNotFound)

class IFeaturesModel {
public:
    virtual ~IFeaturesModel() = default;

    // Returns the current state. Don't cache it.
    virtual Result<FeatureInfo, FeaturesInfoError> GetFeature(const FeatureId& id) const = 0;
    // Whether the feature is both enabled and unlocked.
    bool IsOpen(const FeatureId& id) const {
        const auto feature = GetFeature(id);
        return feature && feature.Value().isEnabled && feature.Value().isUnlocked;
    }
};

// The home screen is open unless the configuration unlocks it at a later level.
inline bool IsLobbyOpen(const IFeaturesModel& features) {
    const auto lobby = features.GetFeature(FeatureIds::Lobby);
    return !lobby || lobby.Value().isUnlocked;
}

class FeaturesModel final : public IFeaturesModel {
public:
    FeaturesModel(IConfigProvider<SharedGameConfig>& gameConfig, ILevelProgressionService& levels)
        : _gameConfig(gameConfig), _levels(levels) {}

    Result<FeatureInfo, FeaturesInfoError> GetFeature(const FeatureId& id) const override;

private:
    IConfigProvider<SharedGameConfig>& _gameConfig;
    ILevelProgressionService& _levels;
};
