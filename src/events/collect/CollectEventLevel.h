#pragma once

#include "core-play/model/ElementColor.h"
#include "engine/core/EventListener.h"
#include "rewards/WinRewards.h"

#include <optional>

class BallInFlight;
class CollectEventService;
class DailyMissionsService;
struct LevelData;

// The event's part in the level that is played. Its colour gets the most balls, and each of them that a piece
// takes becomes a gem, if the level is won.
class CollectEventLevel final : public EventListener {
public:
    CollectEventLevel(CollectEventService& events, DailyMissionsService& missions);

    // Before the level's board is built.
    void Begin(LevelData& level);

    // A piece has taken a ball that counts.
    Event<const BallInFlight&> OnGemCollected;
    // What a win brings now. Nothing when it has no gems, or when there is no event.
    std::optional<RewardInfo> Reward();

private:
    void Collect(const BallInFlight& flight);

    CollectEventService& _events;
    std::optional<ElementColor> _color;
    int _gems = 0;
};

// Exchanges two colours wherever the level has them, so that `color` has as many balls as any other. The
// level stays as hard as it was.
void GiveMostBalls(LevelData& level, ElementColor color);

// Adds the gems to what a win brings.
class CollectEventEndScreenRewardModifier final : public IEndScreenRewardModifier {
public:
    explicit CollectEventEndScreenRewardModifier(CollectEventLevel& level) : _level(level) {}
    void Modify(Rewards& rewards) override;

private:
    CollectEventLevel& _level;
};

// The event of a win can be over when the win is paid. Then its gems are lost, or are those of the next one.
class CollectEventPendingWinRewardModifier final : public IPendingWinRewardModifier {
public:
    explicit CollectEventPendingWinRewardModifier(CollectEventService& events) : _events(events) {}
    void Modify(Rewards& rewards) override;

private:
    CollectEventService& _events;
};
