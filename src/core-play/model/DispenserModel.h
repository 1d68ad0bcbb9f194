#pragma once

#include "core-play/model/LevelData.h"
#include "engine/core/Event.h"

#include <optional>
#include <vector>

// A queue of balls at the edge of the floor. Balls never leave it by themselves: the level offers the front
// ball to a piece, and the handler of that offer pops it once the piece has taken it.
class DispenserModel {
public:
    explicit DispenserModel(const DispenserConfig& config);

    Event<const BallConfig&> OnBallPopped;
    // The queue is shorter or in another order. Carries the popped ball, or a default one.
    Event<const BallConfig&> OnChanged;
    Event<> OnDepleted;

    Cell Position() const { return _config.position; }
    DispenserDirection Facing() const { return _config.facing; }
    DispenserType GetDispenserType() const { return _config.dispenserType; }
    Cell FrontCell() const;
    // The cells on which a piece is served: in front of a card box, on any side of a tower.
    std::vector<Cell> TriggerCells() const;

    bool IsEmpty() const { return _config.balls.empty(); }
    int Count() const { return static_cast<int>(_config.balls.size()); }
    std::optional<BallConfig> TryPeek() const { return TryPeekAt(0); }
    std::optional<BallConfig> TryPeekAt(int index) const;

    // Moves a ball from further back to the front; the others keep their order.
    bool TryBubbleToFront(int index);
    std::optional<BallConfig> TryPop();

private:
    DispenserConfig _config;
};
