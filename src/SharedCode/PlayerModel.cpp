/*
 * Creates new players and derives the model's time from its tick count instead of the system
 * clock.
 */
#include "SharedCode/PlayerModel.h"

PlayerModel PlayerModel::NewPlayer(EntityId playerId, std::string name) {
    PlayerModel player;
    player.playerId = playerId;
    player.playerName = std::move(name);
    return player;
}

DateTime PlayerModel::CurrentTime() const {
    // With 10 ticks per second a tick lasts 100 ms, so tick 25 is 2.5 s after the first.
    return timeAtFirstTick + currentTick * (TimeSpan(1s) / TicksPerSecond);
}
