#pragma once

#include "core-play/model/Cell.h"
#include "core-play/model/ElementColor.h"

#include <string>
#include <vector>

// The plain data of a level. Gates are called coloured obstacles.

enum class MovementConstraint { Free, Horizontal, Vertical };
ENUM_NAMES(MovementConstraint, Free, Horizontal, Vertical)

enum class DispenserType { CardBox = 1, Tower = 2 };
ENUM_NAMES(DispenserType, CardBox, Tower)

// The side on which a dispenser hands out its balls.
enum class DispenserDirection { Up, Right, Down, Left };
ENUM_NAMES(DispenserDirection, Up, Right, Down, Left)

// A layer of another colour that a piece fills before its own.
struct PieceInnerLayerConfig {
    bool doesPieceHaveInnerLayer = false;
    ElementColor colorOfInnerLayerPiece = ElementColor::Cyan;
    int ballsRequiredForInnerLayer = 0;
};

struct PieceLockConfig {
    bool hasLock = false;
    ElementColor colorOfUnderLayerPiece = ElementColor::Cyan;  // of the keys that open it
    int numberOfKeysRequired = 0;
};

struct PieceConfig {
    int id = 0;
    ElementColor color = ElementColor::Cyan;
    int ballsRequired = 0;  // not counting the inner layer
    MovementConstraint orientationConstraint = MovementConstraint::Free;
    PieceInnerLayerConfig innerLayerConfig;
    PieceLockConfig lockConfig;
    std::vector<Cell> footprint;  // relative to `position`
    Cell position{0, 0};
    bool hasStar = false;     // takes only starred balls; a piece without one takes only plain balls
    int iceCount = 0;         // pieces that must leave the board before this one can be moved
    int mysteryCount = 0;     // pieces that must leave the board before this one shows its colour
    bool isObstacle = false;  // never has to leave the board
    int crateHandsCount = 0;
};

struct BallKeyConfig {
    bool hasKey = false;
    ElementColor keyColor = ElementColor::Cyan;
};

struct BallConfig {
    ElementColor color = ElementColor::Cyan;
    Cell position{0, 0};  // unused while the ball waits in a dispenser
    BallKeyConfig key;
    bool hasStar = false;
    bool hasHand = false;  // strikes a crate when it is swallowed
};

struct ObstacleConfig {
    Cell position{0, 0};
};

struct DispenserConfig {
    Cell position{0, 0};
    DispenserType dispenserType = DispenserType::CardBox;
    DispenserDirection facing = DispenserDirection::Up;
    std::vector<BallConfig> balls;  // the front ball first
};

struct CrateConfig {
    std::vector<Cell> structure;  // cells of the board
    int ballsNeededToOpen = 0;    // balls with a hand
};

// A floor cell on which only a segment of one colour may stand.
struct ColoredObstacleConfig {
    ElementColor colorThatCanPassThrough = ElementColor::Cyan;
    Cell position{0, 0};
};

// Pieces that are joined into one piece with a segment for each.
struct StuckPiecesConfig {
    std::vector<int> connectedPiecesIds;
};

struct LevelData {
    std::string levelId;
    int difficulty = 0;
    int duration = 0;  // seconds; 0: the level has no countdown
    int width = 0;
    int height = 0;
    std::vector<PieceConfig> pieces;
    std::vector<BallConfig> balls;  // on the floor
    std::vector<ObstacleConfig> obstacles;
    std::vector<DispenserConfig> dispensers;
    std::vector<CrateConfig> crates;
    std::vector<ColoredObstacleConfig> coloredInGameObstacles;
    std::vector<StuckPiecesConfig> connectedPieces;
    std::vector<Cell> emptyCells;  // the playable floor; if empty, every cell without a wall

    int GetTotalNumberOfPotentialPieces() const {
        auto total = pieces.size();
        for (const auto& dispenser : dispensers) total += dispenser.balls.size();
        return static_cast<int>(total);
    }
};
