#pragma once

#include "core-play/model/Cell.h"
#include "core-play/model/ElementColor.h"
#include "core-play/model/LevelData.h"

#include <memory>
#include <string>
#include <vector>

// Levels of the grid prototype: a board that is played cell by cell, without physics, to try out new rules.
namespace Brindlemoor::Data {

using EntityType = ElementColor;
using GridPosition = Cell;

struct BallData {
    EntityType color{};
    GridPosition position{0};
};

struct DispenserBallData {
    EntityType color{};
    GridPosition position{0};
    bool hasKey = false;
    EntityType keyColor{};
    bool hasStar = false;
    bool hasHand = false;
};
using DispenserBall = std::shared_ptr<const DispenserBallData>;  // by pointer, as equal balls stay distinct

struct DispenserData {
    GridPosition position{0};
    DispenserType type = DispenserType::CardBox;
    DispenserDirection facing = DispenserDirection::Up;
    std::vector<DispenserBall> cats;  // the front one first
};

struct InnerLayerData {
    bool has = false;
    EntityType color{};
    int catsReq = 0;
};

struct ObstacleData {
    GridPosition position{0};
};

struct PieceData {
    int id = 0;
    EntityType color{};
    int ballsRequired = 0;
    int catsRequired = 0;
    MovementConstraint constraint = MovementConstraint::Free;
    bool isObstacle = false;
    GridPosition position{0};
    std::vector<GridPosition> footprint;  // relative to `position`
    InnerLayerData innerLayer;
};

// The rules use only size, pieces, balls, obstacles and black cells.
struct LevelData {
    std::string name;
    int difficulty = 0;
    int duration = 0;
    int width = 0;
    int height = 0;
    std::vector<PieceData> pieces;
    std::vector<BallData> balls;
    std::vector<BallData> cats;
    std::vector<ObstacleData> obstacles;
    std::vector<DispenserData> dispensers;
    std::vector<GridPosition> blackCells;
    std::vector<std::vector<int>> connectedPieces;
};

}  // namespace Brindlemoor::Data
