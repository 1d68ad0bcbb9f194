/*
 * Keeps the queue of a dispenser inside its own copy of the configuration, with the front ball at
 * index 0. Peeking returns copies, while reordering and popping change the queue first and raise
 * the events afterwards, so listeners see the new state.
 */
#include "core-play/model/DispenserModel.h"

#include <algorithm>

DispenserModel::DispenserModel(const DispenserConfig& config) : _config(config) {}

Cell DispenserModel::FrontCell() const {
    switch (Facing()) {
        case DispenserDirection::Up:
            return Position() + Cell(0, 1);
        case DispenserDirection::Right:
            return Position() + Cell(1, 0);
        case DispenserDirection::Down:
            return Position() - Cell(0, 1);
        case DispenserDirection::Left:
            return Position() - Cell(1, 0);
    }
    return Position();
}

std::vector<Cell> DispenserModel::TriggerCells() const {
    if (GetDispenserType() != DispenserType::Tower) return {FrontCell()};
    return {Position() + Cell(0, 1), Position() - Cell(0, 1), Position() + Cell(1, 0),
            Position() - Cell(1, 0)};
}

std::optional<BallConfig> DispenserModel::TryPeekAt(int index) const {
    if (index < 0 || index >= Count()) return std::nullopt;
    return _config.balls[index];
}

bool DispenserModel::TryBubbleToFront(int index) {
    if (index < 1 || index >= Count()) return false;
    const auto chosen = _config.balls.begin() + index;
    // Rotates only the range up to the chosen ball: with index 2, the queue A B C D becomes C A B
    // D.
    std::rotate(_config.balls.begin(), chosen, chosen + 1);
    OnChanged({});
    return true;
}

std::optional<BallConfig> DispenserModel::TryPop() {
    const auto front = TryPeek();
    if (!front) return std::nullopt;
    _config.balls.erase(_config.balls.begin());
    // Noted before the events, so OnDepleted depends on this pop and not on what listeners do to
    // the queue.
    const bool isDepleted = IsEmpty();
    OnBallPopped(*front);
    OnChanged(*front);
    if (isDepleted) OnDepleted();
    return front;
}
