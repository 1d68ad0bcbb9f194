#pragma once

#include "framework/records/StringId.h"

// Ids that connect the player model, the messages and the game configuration.

// Economy. A RewardId identifies a list of rewards, a PriceId a price and what it buys.
struct CurrencyId : StringId<CurrencyId> {
    using StringId::StringId;
};
struct BundleId : StringId<BundleId> {
    using StringId::StringId;
};
struct RewardId : StringId<RewardId> {
    using StringId::StringId;
};
struct PriceId : StringId<PriceId> {
    using StringId::StringId;
};
struct InAppProductId : StringId<InAppProductId> {
    using StringId::StringId;
};

// Levels and journeys.
struct LevelId : StringId<LevelId> {
    using StringId::StringId;
};
struct LevelsBankId : StringId<LevelsBankId> {
    using StringId::StringId;
};
struct LevelProgressionId : StringId<LevelProgressionId> {
    using StringId::StringId;
};
struct JourneyConfigId : StringId<JourneyConfigId> {
    using StringId::StringId;
};
struct JourneyMilestoneConfigId : StringId<JourneyMilestoneConfigId> {
    using StringId::StringId;
};
struct JourneyVisualId : StringId<JourneyVisualId> {
    using StringId::StringId;
};

// Features and events.
struct FeatureId : StringId<FeatureId> {
    using StringId::StringId;
};
struct CollectEventId : StringId<CollectEventId> {
    using StringId::StringId;
};
struct SagaMapRewardId : StringId<SagaMapRewardId> {
    using StringId::StringId;
};
struct PushNotificationTypeId : StringId<PushNotificationTypeId> {
    using StringId::StringId;
};

// Languages and audiences.
struct LanguageId : StringId<LanguageId> {
    using StringId::StringId;
};
struct TranslationId : StringId<TranslationId> {
    using StringId::StringId;
};
struct PlayerSegmentId : StringId<PlayerSegmentId> {
    using StringId::StringId;
};
struct PlayerExperimentId : StringId<PlayerExperimentId> {
    using StringId::StringId;
};
