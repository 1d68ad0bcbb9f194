#pragma once

#include "SharedCode/Ids.h"
#include "framework/Result.h"
#include "framework/config/IConfigProvider.h"
#include "liveops/features/FeatureIds.h"

class ILevelProgressionService;
struct SharedGameConfig;

// Whether the player has reached a feature, and whether the game has it at all: two questions of their own.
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

    // As of now: ask again whenever it matters.
    virtual Result<FeatureInfo, FeaturesInfoError> GetFeature(const FeatureId& id) const = 0;
    // Both at once: the game has it and the player has reached it.
    bool IsOpen(const FeatureId& id) const {
        const auto feature = GetFeature(id);
        return feature && feature.Value().isEnabled && feature.Value().isUnlocked;
    }
};

// The home screen counts as open unless the configuration keeps it for later.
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
