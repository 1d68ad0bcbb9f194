/*
 * Turns the collect events of the game configuration into plain definitions. Each call filters out
 * unusable events, sorts the rest and copies them, so later steps can rely on the checks made
 * first. An event list with nothing usable is reported as an error, never as an empty success.
 */
#include "liveops/features/LiveOpsCollectEventConfigProvider.h"

#include "SharedCode/Configs/SharedGameConfig.h"

static bool IsValid(const CollectEventConfigInfo& event) {
    // A missing collectible id is treated like an empty one. The cooldown and the currency asset
    // aren't checked, so neither can exclude an event.
    return event.id && !event.collectibleId.value_or("").empty() && event.duration > TimeSpan::zero() &&
           event.tiers && !event.tiers->empty() && std::ranges::all_of(*event.tiers, [](const auto& tier) {
               // One bad tier rejects the whole event. The null check has to come first because
               // the others read the tier.
               return tier && tier->required >= 1 && tier->rewardId;
           });
}

static CollectEventDefinition DefinitionOf(const CollectEventConfigInfo& event) {
    CollectEventDefinition definition{.id = event.id,
                                      .collectibleId = event.collectibleId.value_or(""),
                                      .currencyAssetId = event.currencyAssetId.value_or(""),
                                      .duration = event.duration,
                                      .cooldown = event.cooldown,
                                      .tiers = {}};
    // Reads the tiers without a check, so call this only for events that passed IsValid.
    for (const auto& tier : *event.tiers) definition.tiers.push_back({tier->required, tier->rewardId});
    return definition;
}

Result<CollectEventConfigValues, CollectEventConfigError> LiveOpsCollectEventConfigProvider::GetConfig()
    const {
    using Config = Result<CollectEventConfigValues, CollectEventConfigError>;
    const auto config = _gameConfig.GetConfig();
    if (!config) return Config::Failure(CollectEventConfigError::ConfigIsNotAvailable);

    std::vector<std::shared_ptr<const CollectEventConfigInfo>> events;
    for (const auto& event : config->collectEvents)
        if (IsValid(*event)) events.push_back(event);
    if (events.empty()) return Config::Failure(CollectEventConfigError::NoEvents);
    // Events with an equal order are sorted by id, which keeps their sequence the same whatever
    // order the configuration lists them in.
    std::ranges::sort(events, {},
                      [](const auto& event) { return std::pair(event->order, event->id.ToString()); });

    CollectEventConfigValues values;
    for (const auto& event : events) values.events.push_back(DefinitionOf(*event));
    return Config::Success(std::move(values));
}
