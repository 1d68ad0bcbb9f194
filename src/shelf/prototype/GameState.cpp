/*
 * Keeps the runtime copy of a level and changes it through small setters. InitFromLevel fills it
 * and can start it again from scratch; the setters then overwrite single fields in place, so
 * pointers into Pieces() stay valid until the next InitFromLevel. Only AddMove and SetWon raise
 * events.
 */
#include "shelf/prototype/GameState.h"

namespace Brindlemoor::Game {

// Value is deduced from both the field and the argument, so a call with two different types
// doesn't compile.
template <class T, class Value>
static void Set(std::vector<T>& list, int index, Value T::*field, Value value) {
    if (index >= 0 && index < int(list.size())) list[std::size_t(index)].*field = value;
}

void GameState::InitFromLevel(const Data::LevelData& level) {
    _pieces.clear();
    _balls.clear();
    _obstacles.clear();
    _moves = 0;
    _won = false;
    SelectedPieceIndex = -1;
    Dragging = false;
    _width = level.width;
    _height = level.height;
    for (const auto& wall : level.obstacles) _obstacles.insert(wall.position);
    // The fields left out start at their defaults: nothing collected, neither dead nor collapsing.
    for (const auto& piece : level.pieces)
        _pieces.push_back({piece.id, piece.color, piece.ballsRequired, piece.position, piece.footprint});
    for (const auto& ball : level.balls) _balls.push_back({ball.color, ball.position});
}

void GameState::AddMove() {
    // Counted before the event, so that a listener reads the new number from Moves().
    ++_moves;
    OnMovesChanged();
}

void GameState::SetWon() {
    _won = true;
    OnWon();
}

void GameState::SetPiecePosition(int pieceIndex, Cell position) {
    Set(_pieces, pieceIndex, &PieceRuntime::position, position);
}

void GameState::SetPieceCollected(int pieceIndex, int collected) {
    Set(_pieces, pieceIndex, &PieceRuntime::collected, collected);
}

void GameState::SetPieceDead(int pieceIndex, bool isDead) {
    Set(_pieces, pieceIndex, &PieceRuntime::dead, isDead);
}

void GameState::SetPieceCollapsing(int pieceIndex, double startTime) {
    Set(_pieces, pieceIndex, &PieceRuntime::collapsing, startTime);
}

void GameState::SetBallAlive(int ballIndex, bool isAlive) {
    Set(_balls, ballIndex, &BallRuntime::alive, isAlive);
}

}  // namespace Brindlemoor::Game
