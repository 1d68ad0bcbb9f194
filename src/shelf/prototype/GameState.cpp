#include "shelf/prototype/GameState.h"

namespace Brindlemoor::Game {

template <class T>
static T* At(std::vector<T>& list, int index) {
    return index >= 0 && index < int(list.size()) ? &list[std::size_t(index)] : nullptr;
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
    for (const auto& piece : level.pieces)
        _pieces.push_back({piece.id, piece.color, piece.ballsRequired, piece.position, piece.footprint});
    for (const auto& ball : level.balls) _balls.push_back({ball.color, ball.position});
}

void GameState::AddMove() {
    ++_moves;
    OnMovesChanged();
}

void GameState::SetWon() {
    _won = true;
    OnWon();
}

GameState::PieceRuntime* GameState::GetPiece(int index) {
    return At(_pieces, index);
}

GameState::BallRuntime* GameState::GetBall(int index) {
    return At(_balls, index);
}

}  // namespace Brindlemoor::Game
