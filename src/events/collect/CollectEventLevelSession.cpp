/*
 * Counts gems of the event's colour during a level and adjusts the rewards of a win. Begin()
 * resets the count and may recolour the level; balls taken afterwards reach Collect(), and
 * Reward() turns the count into a currency reward. One modifier adds that reward to a win, the
 * other adapts gems in a pending win to the event that runs when it is paid.
 */
#include "events/collect/CollectEventLevelSession.h"

#include "board-views/BallView.h"
#include "core-play/drag/BallInFlight.h"
#include "core-play/model/LevelData.h"
#include "engine/core/Log.h"
#include "events/collect/CollectEventModel.h"
#include "events/missions/DailyMissionsService.h"
#include "liveops/features/FeatureIds.h"
#include "liveops/features/FeaturesModel.h"
#include "rewards/CurrencyIds.h"

#include <map>

CollectEventLevelSession::CollectEventLevelSession(CollectEventModel& events, DailyMissionsService& missions)
    : _events(events) {
    Listen(BallFlights::Get().OnTaken, &CollectEventLevelSession::Collect);
    Listen(events.OnTiersReached, [&missions](int tiers) {
        missions.ReportProgress(DailyMissionType::ProgressSeasonPassMilestones, tiers);
    });
}

void CollectEventLevelSession::Begin(LevelData& level) {
    _gems = 0;
    const auto event = _events.GetCurrentEvent();
    _color = event && event->isActive ? event->color : std::nullopt;
    if (_color) GiveMostBalls(level, *_color);
}

void CollectEventLevelSession::Collect(const BallInFlight& flight) {
    const auto event = _events.GetCurrentEvent();
    if (!flight.Ball() || !event || !event->isActive) return;
    if (!_color) _color = event->color;  // the event started during the level
    // Compares with the colour kept for this level, so a change of event midway doesn't change
    // which balls count. An empty colour matches no ball.
    if (flight.Ball()->GetColor() != _color) return;
    ++_gems;
    OnGemCollected(flight);
}

std::optional<RewardInfo> CollectEventLevelSession::Reward() {
    const auto event = _events.GetCurrentEvent();
    if (_gems < 1 || !event || !event->isActive) return std::nullopt;
    return CurrencyRewardInfo{CurrencyIds::Collectible, event->gemAssetId, _gems};
}

void GiveMostBalls(LevelData& level, ElementColor color) {
    // The zero entry covers a colour without balls and keeps the map from being empty.
    std::map<ElementColor, int> balls{{color, 0}};
    for (const BallConfig& ball : level.balls) ++balls[ball.color];
    for (const DispenserConfig& dispenser : level.dispensers)
        for (const BallConfig& ball : dispenser.balls) ++balls[ball.color];
    const auto most = std::ranges::max_element(balls, {}, [](const auto& each) { return each.second; });
    // A tie is enough. With 3 balls of `color` and 8 of another, the two trade places and `color`
    // gets the 8.
    if (most->second == balls[color]) return;
    const ElementColor other = most->first;

    const auto exchange = [&](ElementColor& each) {
        if (each == color)
            each = other;
        else if (each == other)
            each = color;
    };
    const auto exchangeBall = [&](BallConfig& ball) {
        exchange(ball.color);
        exchange(ball.key.keyColor);
    };
    // Pieces, locks, keys and gates take part in the exchange along with the balls, or they would
    // no longer match. A new coloured field in the level has to be exchanged here too.
    for (PieceConfig& piece : level.pieces) {
        exchange(piece.color);
        exchange(piece.innerLayerConfig.colorOfInnerLayerPiece);
        exchange(piece.lockConfig.colorOfUnderLayerPiece);
    }
    std::ranges::for_each(level.balls, exchangeBall);
    for (DispenserConfig& dispenser : level.dispensers) std::ranges::for_each(dispenser.balls, exchangeBall);
    for (ColoredObstacleConfig& gate : level.coloredInGameObstacles) exchange(gate.colorThatCanPassThrough);
    Log::Message("[CollectEventTargetColorLevelModifier] Level '{}': {} -> {}", level.levelId,
                 EnumName(other), EnumName(color));
}

void CollectEventEndScreenRewardModifier::Modify(Rewards& rewards) {
    if (!_features.IsOpen(FeatureIds::CollectEvent)) return;
    if (auto gems = _level.Reward()) rewards.push_back(*std::move(gems));
}

void CollectEventPendingWinRewardModifier::Modify(Rewards& rewards) {
    const auto event = _events.GetCurrentEvent();
    // Gives null for other rewards, so it serves both as the test for erasing and as access to the
    // gems.
    const auto gemsIn = [](RewardInfo& reward) {
        auto* currency = std::get_if<CurrencyRewardInfo>(&reward);
        return currency && currency->currencyId == CurrencyIds::Collectible ? currency : nullptr;
    };
    if (!event || !event->isActive)
        std::erase_if(rewards, gemsIn);
    else
        for (RewardInfo& reward : rewards)
            if (auto* gems = gemsIn(reward)) gems->assetId = event->gemAssetId;
}
