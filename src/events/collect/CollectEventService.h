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

// What a device keeps of the collect events.
struct CollectEventState {
    enum Phase { None, Active, Cooldown };

    int phase = None;
    std::string eventId;
    int eventIndex = 0;  // in the configuration, when the run began
    std::int64_t startedAtTicks = 0;
    std::int64_t nextStartAtTicks = 0;
    int tierIndex = 0;
    int sequence = 0;  // counts the runs
    int introShownSequence = 0;
    bool infoSeen = false;
    std::vector<std::string> pendingRewards;  // of tiers that were reached

    RECORD(CollectEventState, (phase, "Phase"), (eventId, "EventId"), (eventIndex, "EventIndex"),
           (startedAtTicks, "StartedAtTicks"), (nextStartAtTicks, "NextStartAtTicks"),
           (tierIndex, "TierIndex"), (sequence, "Sequence"), (introShownSequence, "IntroShownSequence"),
           (infoSeen, "InfoSeen"), (pendingRewards, "PendingRewards"))
};

// Runs the collect events of the configuration, one after the other and round again, with a pause after each.
// It has no timer: whoever asks moves it on. The gems are a currency; what comes in fills tiers at once, and
// their rewards wait until somebody shows them to the player.
class CollectEventService final : public EventListener {
public:
    CollectEventService(CollectEventConfigProvider& config, IFeaturesModel& features, ITimeProvider& time,
                        StorageFactory& storages, CurrencyService& currencies, RewardService& rewards,
                        RewardHandler& rewardHandler, IAnalytics& analytics, const StatsService& stats);

    Event<> OnRunChanged;  // one has begun or ended
    Event<> OnGemsChanged;
    Event<int> OnTiersReached;  // so many at once

    // The one that runs or has run last; nothing before the player has reached the feature.
    std::optional<CollectEvent> GetCurrentEvent();
    // Ends what runs or waits, and begins the next one.
    std::optional<CollectEvent> StartNextEvent();

    // What the last gems have done, once.
    std::optional<CollectEventGain> TakeGain() { return std::exchange(_gain, std::nullopt); }
    // Whether a reward is owed. From then on the caller owes it.
    bool TakePendingReward(const RewardId& reward);
    void GrantPendingRewards();

    // Each run is introduced once.
    bool IsIntroPending();
    void MarkIntroShown();
    bool IsInfoSeen() { return State().infoSeen; }
    void MarkInfoSeen();

private:
    using Definitions = std::vector<CollectEventDefinition>;

    // Nothing while the feature is switched off.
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
    // What this service does to balances by itself is no news to it.
    template <class Change>
    void ChangeQuietly(Change change);

    CollectEventConfigProvider& _config;
    IFeaturesModel& _features;
    ITimeProvider& _time;
    std::unique_ptr<IStorage<CollectEventState>> _storage;
    CurrencyService& _currencies;
    RewardService& _rewards;
    RewardHandler& _rewardHandler;
    IAnalytics& _analytics;
    const StatsService& _stats;

    bool _isQuiet = false;
    bool _hasPaidOldRewards = false;  // those of an earlier run of the program
    std::optional<int> _lastGems;
    std::optional<CollectEventGain> _gain;
};
