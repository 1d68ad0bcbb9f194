/*
 * Builds a new settings object from the game configuration at each call, so an unlock shows up at
 * the next one.
 */
#include "retention/coffee/CoffeeBreakSettings.h"

#include "SharedCode/Configs/FeaturesConfig.h"
#include "liveops/features/FeatureIds.h"
#include "liveops/features/FeaturesModel.h"

std::shared_ptr<const CoffeeBreakSettings> GameCoffeeBreakSettings::GetConfig() {
    const auto config = _config.GetConfig();
    // The default settings have isEnabled false, which keeps the feature off.
    if (!config) return std::make_shared<CoffeeBreakSettings>();
    // The duration is cut to whole minutes, so 90 seconds become 1.
    return std::make_shared<CoffeeBreakSettings>(CoffeeBreakSettings{
        .maxCoffees = config->maxCoffees,
        .initialValue = config->initialValue,
        .rewardedRewardId = config->rewardedRewardId.ToString(),
        .interstitialValue = 0,
        .durationMinutes = int(std::chrono::duration_cast<std::chrono::minutes>(config->duration).count()),
        .isEnabled = config->enabled && _features.IsOpen(FeatureIds::CoffeeBreak)});
}
