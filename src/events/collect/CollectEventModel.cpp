/*
 * Runs the configured collect events one after another and saves the phase, the tier and the
 * rewards still owed. Public queries fetch the definitions, let Refresh() move the saved state on
 * to what the clock demands, and return a snapshot from Describe(). Gems are kept as a currency
 * balance, not in the state: a change of that balance leads to HandleGemsChanged(), where
 * FillTiers() spends gems on tiers. The model's own changes to currencies go through
 * ChangeQuietly(), so that they don't set off this path again.
 */
#include "events/collect/CollectEventModel.h"

#include "engine/core/ClampedCount.h"
#include "engine/core/Guard.h"
#include "engine/core/Log.h"
#include "framework/analytics/IAnalytics.h"
#include "framework/app/StatsService.h"
#include "framework/storage/StorageFactory.h"
#include "framework/time/ITimeProvider.h"
#include "liveops/features/FeatureIds.h"
#include "liveops/features/FeaturesModel.h"
#include "liveops/rewards/RewardService.h"
#include "rewards/CurrencyIds.h"
#include "rewards/CurrencyService.h"
#include "rewards/RewardHandler.h"

#include <algorithm>

// Limits phase changes per refresh: an expired event, its cooldown and the start of the next event.
constexpr int MaxSteps = 4;

static DateTime LocalTime(std::int64_t ticks) {
    return DateTime(ticks, DateTime::Kind::Local);
}

static const CollectEventDefinition* Find(const std::vector<CollectEventDefinition>& events,
                                          const std::string& id) {
    const auto found = std::ranges::find(events, CollectEventId(id), &CollectEventDefinition::id);
    return found == events.end() ? nullptr : &*found;
}

// Wraps around, so the first event follows the last: index 3 in a list of 3 gives event 0. The
// list must not be empty.
static const CollectEventDefinition& At(const std::vector<CollectEventDefinition>& events, int index) {
    return events[std::size_t(index) % events.size()];
}

CollectEventModel::CollectEventModel(LiveOpsCollectEventConfigProvider& config, IFeaturesModel& features,
                                     ITimeProvider& time, StorageFactory& storages,
                                     CurrencyService& currencies, RewardService& rewards,
                                     RewardHandler& rewardHandler, IAnalytics& analytics,
                                     const StatsService& stats)
    : _config(config),
      _features(features),
      _time(time),
      _storage(storages.Create<CollectEventState>("lo/collect_event", {})),
      _currencies(currencies),
      _rewards(rewards),
      _rewardHandler(rewardHandler),
      _analytics(analytics),
      _stats(stats) {
    Listen(currencies.OnBalanceChanged, [this](const CurrencyId& currency, auto balance) {
        if (currency == CurrencyIds::Collectible && !_isQuiet) HandleGemsChanged(balance);
    });
}

// The caller owns the returned list, and pointers from Find() and At() are valid only as long as
// it lives. Whether the feature is unlocked isn't tested here but in MoveOn(), where it matters
// only for the very first event.
std::optional<CollectEventModel::Definitions> CollectEventModel::TryGetDefinitions() const {
    const auto feature = _features.GetFeature(FeatureIds::CollectEvent);
    if (!feature || !feature.Value().isEnabled) return std::nullopt;
    auto config = _config.GetConfig();
    if (!config) return std::nullopt;
    return std::move(config).Value().events;
}

CollectEventState& CollectEventModel::State() {
    return _storage->Load();
}

void CollectEventModel::Save() {
    _storage->Save(State());
}

int CollectEventModel::Gems() const {
    return ClampedCount(_currencies.GetBalance(CurrencyIds::Collectible));
}

// The destructor restores the flag even if the change throws. It restores the previous value
// rather than false, so a nested call doesn't end the quiet of the outer one.
template <class Change>
void CollectEventModel::ChangeQuietly(Change change) {
    struct Before {
        bool& isQuiet;
        bool wasQuiet;
        ~Before() { isQuiet = wasQuiet; }
    };
    const Before before{_isQuiet, std::exchange(_isQuiet, true)};
    change();
}

void CollectEventModel::Refresh(const Definitions& events) {
    // Once per model, pays what was still owed when the state was last saved, for example because
    // the app closed before the reward was claimed.
    if (!std::exchange(_hasPaidOldRewards, true)) GrantPendingRewards();
    const DateTime now = _time.Now();
    // The saved indices may not fit the present config: index 5 with 3 events becomes 2, and
    // negative ones become 0.
    State().tierIndex = std::max(State().tierIndex, 0);
    State().eventIndex = std::max(State().eventIndex, 0) % int(events.size());
    CorrectTimes(events, now);
    bool isChanged = false;
    for (int step = 0; step < MaxSteps && MoveOn(events, now); ++step) isChanged = true;
    // Raised once after the last step, so listeners don't see the phases in between.
    if (isChanged) OnRunChanged();
}

// Clamps start times that lie too far ahead because the device's clock was set back. The extra day allows for
// changes of time zone.
void CollectEventModel::CorrectTimes(const Definitions& events, DateTime now) {
    if (_stats.IsBeforeInstall()) return;
    CollectEventState& state = State();
    const CollectEventDefinition* known = Find(events, state.eventId);
    // If the saved event has left the config, the one now at its index supplies the cooldown.
    const TimeSpan pause = (known ? *known : At(events, state.eventIndex)).cooldown;
    const auto correct = [](std::int64_t& ticks, DateTime latest) {
        const bool isTooFar = ticks > latest.Ticks();
        if (isTooFar) ticks = latest.Ticks();
        return isTooFar;
    };
    // A start saved as three days ahead is pulled back to one day ahead; a time within the limit
    // stays as it is.
    const bool isStartCorrected = correct(state.startedAtTicks, now + 24h);
    // The call stands left of the `||` so that the next start is corrected even when the first
    // time already was.
    if (correct(state.nextStartAtTicks, now + pause + 24h) || isStartCorrected) Save();
}

// Advances to the next phase if it is due.
bool CollectEventModel::MoveOn(const Definitions& events, DateTime now) {
    const CollectEventState& state = State();
    if (state.Phase() == CollectEventPhase::None) {
        const auto feature = _features.GetFeature(FeatureIds::CollectEvent);
        if (!feature || !feature.Value().isUnlocked) return false;
        Begin(events, 0, now);
        return true;
    }
    if (state.Phase() == CollectEventPhase::Active) {
        const CollectEventDefinition* event = Find(events, state.eventId);
        // Without its definition the event has no known duration, so it ends now, with the
        // cooldown of the event at its index.
        if (!event) {
            Finish(At(events, state.eventIndex), "config", now);
            return true;
        }
        const DateTime end = LocalTime(state.startedAtTicks) + event->duration;
        if (now >= end) {
            // The cooldown counts from the true end, not from when it was noticed. With an end at
            // 10:00 and a cooldown of 2 hours, a refresh at 15:00 goes straight on to the next
            // event, which starts at 15:00.
            Finish(*event, "expired", end);
            return true;
        }
        // After a restart, the present balance becomes the baseline from which later gains are
        // measured.
        if (!_lastGems) _lastGems = Gems();
        return false;
    }
    if (now < LocalTime(state.nextStartAtTicks)) return false;
    Begin(events, state.eventIndex + 1, now);
    return true;
}

void CollectEventModel::Begin(const Definitions& events, int index, DateTime now) {
    const CollectEventDefinition& event = At(events, index);
    CollectEventState& state = State();
    state.phase = int(CollectEventPhase::Active);
    state.eventId = event.id.ToString();
    // The position within the list is the index after wrapping, which is what has to be saved.
    state.eventIndex = int(&event - events.data());
    // Tells runs apart even when the same event comes round again; the intro and
    // HandleGemsChanged() depend on it.
    CountUp(state.sequence);
    state.startedAtTicks = now.Ticks();
    state.nextStartAtTicks = 0;
    state.tierIndex = 0;
    Save();
    ClearGems();
    _lastGems = 0;
    Report(event, "started");
}

void CollectEventModel::Finish(const CollectEventDefinition& event, std::string_view reason, DateTime at) {
    // Has to come before ClearGems(), since the report includes the gems. The tier stays in the
    // state, so snapshots during the cooldown still show it.
    Report(event, "finished", reason);
    ClearGems();
    CollectEventState& state = State();
    state.phase = int(CollectEventPhase::Cooldown);
    state.nextStartAtTicks = (at + event.cooldown).Ticks();
    Save();
}

void CollectEventModel::ClearGems() {
    const int gems = Gems();
    if (gems > 0) ChangeQuietly([&] { _currencies.Remove(CurrencyIds::Collectible, gems); });
}

void CollectEventModel::Report(const CollectEventDefinition& event, std::string_view action,
                               std::string_view reason) {
    std::vector<AnalyticsParameter> parameters{{"event_id", event.id.ToString()},
                                               {"action", std::string(action)},
                                               {"tier", std::int64_t(State().tierIndex)},
                                               {"collected", std::int64_t(Gems())}};
    if (!reason.empty()) parameters.push_back({"reason", std::string(reason)});
    _analytics.LogEvent("lo_collect_event", parameters);
}

// More than a getter: it can start or finish events, pay owed rewards and raise OnRunChanged.
std::optional<CollectEvent> CollectEventModel::GetCurrentEvent() {
    const auto events = TryGetDefinitions();
    if (!events) return std::nullopt;
    Refresh(*events);
    return Describe(*events);
}

std::optional<CollectEvent> CollectEventModel::StartNextEvent() {
    const auto events = TryGetDefinitions();
    if (!events) return std::nullopt;
    Refresh(*events);
    const DateTime now = _time.Now();
    const CollectEventState& state = State();
    // Find() has a result here, because Refresh() finishes an active event whose definition is
    // gone.
    if (state.Phase() == CollectEventPhase::Active) Finish(*Find(*events, state.eventId), "manual", now);
    // Finish() has just changed the phase to cooldown, so after an active event this takes the
    // next index, without waiting for the cooldown.
    Begin(*events, state.Phase() == CollectEventPhase::None ? 0 : state.eventIndex + 1, now);
    OnRunChanged();
    return Describe(*events);
}

// Describes the state as it is, without moving it on. During the cooldown the end time is the
// start of the next event, and the gems are 0.
std::optional<CollectEvent> CollectEventModel::Describe(const Definitions& events) {
    const CollectEventState& state = State();
    if (state.Phase() == CollectEventPhase::None) return std::nullopt;
    const CollectEventDefinition* known = Find(events, state.eventId);
    const CollectEventDefinition& event = known ? *known : At(events, state.eventIndex);
    const bool isActive = state.Phase() == CollectEventPhase::Active;
    return CollectEvent{.run = state.sequence,
                        .id = event.id,
                        .color = FindColor(event.collectibleId),
                        .gemAssetId = event.currencyAssetId,
                        .isActive = isActive,
                        .startTime = LocalTime(state.startedAtTicks),
                        .endTime = isActive ? LocalTime(state.startedAtTicks) + event.duration
                                            : LocalTime(state.nextStartAtTicks),
                        .tiers = event.tiers,
                        .tier = state.tierIndex,
                        .gems = isActive ? Gems() : 0};
}

void CollectEventModel::HandleGemsChanged(std::int64_t balance) {
    const auto events = TryGetDefinitions();
    if (!events) return;
    // The run and the gain are taken before Refresh(), which may clear the gems and reset
    // _lastGems. If 7 gems became 12 just as the event expired and a new one began, the new one
    // gets 5.
    const int run = State().sequence;
    const bool isCounting = State().Phase() == CollectEventPhase::Active && _lastGems;
    const int gained = isCounting ? ClampedCount(balance) - *_lastGems : 0;
    Refresh(*events);
    const CollectEventDefinition* event = Find(*events, State().eventId);
    if (State().Phase() != CollectEventPhase::Active || !event) return;
    // The gems' event ended during the refresh, which removed them. Credit them to the new event.
    if (State().sequence != run && gained > 0)
        ChangeQuietly([&] { _currencies.Add(CurrencyIds::Collectible, gained); });
    FillTiers(*event);
    OnGemsChanged();
}

void CollectEventModel::FillTiers(const CollectEventDefinition& event) {
    // Rewards of earlier tiers that nobody has taken are paid now, before new ones join the list.
    GrantPendingRewards();
    CollectEventState& state = State();
    int gems = Gems();
    CollectEventLevelResult gain{.tierBefore = state.tierIndex, .gemsBefore = _lastGems.value_or(gems)};
    const auto pay = [&](int required) {
        bool isPaid = false;
        ChangeQuietly([&] { isPaid = bool(_currencies.Remove(CurrencyIds::Collectible, required)); });
        return isPaid;
    };
    // With tiers of 10 and 20, 35 gems complete both and leave 5 for the third. If a payment
    // fails, the loop stops and the tier stays open.
    while (state.tierIndex < int(event.tiers.size())) {
        const CollectEventTierDefinition& tier = event.tiers[std::size_t(state.tierIndex)];
        if (gems < tier.required || !pay(tier.required)) break;
        gems -= tier.required;
        // Only noted as owed here. TakePendingReward() can claim it; otherwise the next
        // GrantPendingRewards() pays it.
        state.pendingRewards.push_back(tier.rewardId.ToString());
        gain.completedTierRewards.push_back(tier.rewardId);
        ++state.tierIndex;
    }
    Save();
    _lastGems = gems;
    gain.tierAfter = state.tierIndex;
    gain.gemsAfter = gems;
    gain.eventCompleted = state.tierIndex >= int(event.tiers.size());
    _gain = gain;
    // Finish() clears the leftover gems, but the result stored above keeps their number.
    if (gain.eventCompleted) Finish(event, "completed", _time.Now());
    if (gain.tierAfter > gain.tierBefore) OnTiersReached(gain.tierAfter - gain.tierBefore);
}

// Removes a single entry, so a reward owed twice is still owed once. After true, the model no
// longer pays it.
bool CollectEventModel::TakePendingReward(const RewardId& reward) {
    auto& pending = State().pendingRewards;
    const auto owed = std::ranges::find(pending, reward.ToString());
    if (owed == pending.end()) return false;
    pending.erase(owed);
    Save();
    return true;
}

// Clears the pending list before granting, so that no reward is granted twice.
void CollectEventModel::GrantPendingRewards() {
    if (State().pendingRewards.empty()) return;
    const std::vector<std::string> owed = std::exchange(State().pendingRewards, {});
    Save();
    // Quiet because a reward may itself change the gem balance. Each reward is guarded separately,
    // so a failure doesn't hold up the others; it is logged and not put back on the list.
    ChangeQuietly([&] {
        for (const std::string& id : owed)
            Guarded("CollectEvent", [&] {
                const Rewards rewards = _rewards.GetRewardsOrNone(RewardId(id));
                if (const auto granted = _rewardHandler.Grant(rewards); !granted)
                    Log::Error("[CollectEvent] \"{}\" can't be paid: {}", id, granted.Error());
            });
    });
}

bool CollectEventModel::IsIntroPending() {
    const CollectEventState& state = State();
    // Compares runs rather than event ids, so a repeated event shows its intro again.
    return state.Phase() == CollectEventPhase::Active && state.introShownSequence != state.sequence;
}

void CollectEventModel::MarkIntroShown() {
    if (!IsIntroPending()) return;
    State().introShownSequence = State().sequence;
    Save();
}

void CollectEventModel::MarkInfoSeen() {
    // Unlike the intro, this is remembered across runs: Begin() doesn't reset it.
    if (std::exchange(State().infoSeen, true)) return;
    Save();
}
