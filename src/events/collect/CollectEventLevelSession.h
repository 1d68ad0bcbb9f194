#pragma once

#include "core-play/model/ElementColor.h"
#include "engine/core/EventListener.h"
#include "rewards/WinRewards.h"

#include <optional>

class BallInFlight;
class CollectEventModel;
class DailyMissionsService;
class IFeaturesModel;
struct LevelData;

// Counts the event's gems in the current level, one per taken ball of its colour. They are paid only if the
// level is won.
class CollectEventLevelSession final : public EventListener {
public:
    CollectEventLevelSession(CollectEventModel& events, DailyMissionsService& missions);

    // Call before building the board: may swap colours in `level`.
    void Begin(LevelData& level);

    // Raised when a piece takes a ball of the event's colour.
    Event<const BallInFlight&> OnGemCollected;
    int Collected() const { return _gems; }
    // The gems that a win would pay now; nullopt without gems or without an active event.
    std::optional<RewardInfo> Reward();

private:
    void Collect(const BallInFlight& flight);

    CollectEventModel& _events;
    std::optional<ElementColor> _color;
    int _gems = 0;
};

// Swaps two colours throughout the level so that no colour has more balls than `color`. Difficulty is
// unaffected.
void GiveMostBalls(LevelData& level, ElementColor color);

// Adds the level's gems to the rewards of a win.
class CollectEventEndScreenRewardModifier final : public IEndScreenRewardModifier {
public:
    CollectEventEndScreenRewardModifier(IFeaturesModel& features, CollectEventLevelSession& level)
        : _features(features), _level(level) {}
    void Modify(Rewards& rewards) override;

private:
    IFeaturesModel& _features;
    CollectEventLevelSession& _level;
};

// Handles an event that ended before its win was paid: the gems are dropped, or converted to those of the
// next event.
class CollectEventPendingWinRewardModifier final : public IPendingWinRewardModifier {
public:
    explicit CollectEventPendingWinRewardModifier(CollectEventModel& events) : _events(events) {}
    void Modify(Rewards& rewards) override;

private:
    CollectEventModel& _events;
};
