#pragma once

#include "engine/core/EventListener.h"
#include "events/collect/CollectEvent.h"
#include "framework/records/Record.h"

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

class CurrencyService;
class IAnalytics;
class IFeaturesModel;
class ITimeProvider;
class RewardHandler;
class RewardService;
class StatsService;
class StorageFactory;
template <class T>
class IStorage;

// Persistent state of the collect events.
struct CollectEventState {
    int phase = 0;  // a CollectEventPhase
    std::string eventId;
    int eventIndex = 0;  // position in the configuration when the run began
    std::int64_t startedAtTicks = 0;
    std::int64_t nextStartAtTicks = 0;
    int tierIndex = 0;
    int sequence = 0;  // incremented with each run
    int introShownSequence = 0;
    bool infoSeen = false;
    std::vector<std::string> pendingRewards;  // of reached tiers, not granted yet

    CollectEventPhase Phase() const { return CollectEventPhase(phase); }

    RECORD(CollectEventState, (phase, "Phase"), (eventId, "EventId"), (eventIndex, "EventIndex"),
           (startedAtTicks, "StartedAtTicks"), (nextStartAtTicks, "NextStartAtTicks"),
           (tierIndex, "TierIndex"), (sequence, "Sequence"), (introShownSequence, "IntroShownSequence"),
           (infoSeen, "InfoSeen"), (pendingRewards, "PendingRewards"))
};

// Cycles through the configured events, with a cooldown after each; queries advance the state, as there is no
// timer. Gems are a currency that fills tiers immediately, while tier rewards stay pending until they are
// shown or granted.
class CollectEventModel final : public EventListener {
public:
    CollectEventModel(LiveOpsCollectEventConfigProvider& config, IFeaturesModel& features,
                      ITimeProvider& time, StorageFactory& storages, CurrencyService& currencies,
                      RewardService& rewards, RewardHandler& rewardHandler, IAnalytics& analytics,
                      const StatsService& stats);

    Event<> OnRunChanged;  // an event has started or ended
    Event<> OnGemsChanged;
    Event<int> OnTiersReached;  // the number of tiers

    // The running event, or the last one during a cooldown. nullopt while the feature is disabled or not
    // unlocked yet.
    std::optional<CollectEvent> GetCurrentEvent();
    // Ends the current event or cooldown early and starts the next event.
    std::optional<CollectEvent> StartNextEvent();

    // Returns the progress made by the latest gems and clears it.
    std::optional<CollectEventLevelResult> TryTakeLevelResult() { return std::exchange(_gain, std::nullopt); }
    // Returns true if the reward was pending. The caller must then grant it.
    bool TakePendingReward(const RewardId& reward);
    void GrantPendingRewards();

    // The intro is shown once per run.
    bool IsIntroPending();
    void MarkIntroShown();
    bool IsInfoSeen() { return State().infoSeen; }
    void MarkInfoSeen();

private:
    using Definitions = std::vector<CollectEventDefinition>;

    // nullopt while the feature is disabled.
    std::optional<Definitions> TryGetDefinitions() const;
    CollectEventState& State();
    void Save();
    int Gems() const;

    void Refresh(const Definitions& events);
    void CorrectTimes(const Definitions& events, DateTime now);
    bool MoveOn(const Definitions& events, DateTime now);
    void Begin(const Definitions& events, int index, DateTime now);
    void Finish(const CollectEventDefinition& event, std::string_view reason, DateTime at);
    void Report(const CollectEventDefinition& event, std::string_view action, std::string_view reason = {});
    std::optional<CollectEvent> Describe(const Definitions& events);
    void ClearGems();

    void HandleGemsChanged(std::int64_t balance);
    void FillTiers(const CollectEventDefinition& event);
    // Changes balances without reacting to the resulting events.
    template <class Change>
    void ChangeQuietly(Change change);

    LiveOpsCollectEventConfigProvider& _config;
    IFeaturesModel& _features;
    ITimeProvider& _time;
    std::unique_ptr<IStorage<CollectEventState>> _storage;
    CurrencyService& _currencies;
    RewardService& _rewards;
    RewardHandler& _rewardHandler;
    IAnalytics& _analytics;
    const StatsService& _stats;

    bool _isQuiet = false;
    bool _hasPaidOldRewards = false;  // rewards left pending by the previous session
    std::optional<int> _lastGems;
    std::optional<CollectEventLevelResult> _gain;
};
