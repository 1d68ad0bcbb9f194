#pragma once

#include "core-play/model/Cell.h"
#include "core-play/model/ElementColor.h"

#include <optional>
#include <string>
#include <vector>

// Everything that a level says about its board, as plain values.

enum class MovementConstraint { Free, Horizontal, Vertical };
ENUM_NAMES(MovementConstraint, Free, Horizontal, Vertical)

enum class DispenserType { CardBox = 1, Tower = 2 };
ENUM_NAMES(DispenserType, CardBox, Tower)

// The side on which a dispenser hands out its balls.
enum class DispenserDirection { Up, Right, Down, Left };
ENUM_NAMES(DispenserDirection, Up, Right, Down, Left)

// A layer of another colour that a piece fills before its own.
struct InnerLayerConfig {
    ElementColor color = ElementColor::Cyan;
    int ballsRequired = 0;
};

struct LockConfig {
    ElementColor keyColor = ElementColor::Cyan;
    int keysRequired = 0;
};

struct PieceConfig {
    int id = 0;
    ElementColor color = ElementColor::Cyan;
    int ballsRequired = 0;  // those of the inner layer come on top
    MovementConstraint orientationConstraint = MovementConstraint::Free;
    std::optional<InnerLayerConfig> innerLayer;
    std::optional<LockConfig> lock;
    std::vector<Cell> footprint;  // relative to `position`
    Cell position{0, 0};
    bool hasStar = false;     // takes only starred balls; a piece without one takes only plain balls
    int iceCount = 0;         // pieces that must leave the board before this one can be moved
    int mysteryCount = 0;     // pieces that must leave the board before this one shows its colour
    bool isObstacle = false;  // never has to leave the board
    int crateHandsCount = 0;  // blows that open it, if it is a crate
};

struct BallConfig {
    ElementColor color = ElementColor::Cyan;
    Cell position{0, 0};              // unused while the ball waits in a dispenser
    std::optional<ElementColor> key;  // opens locks of this colour
    bool hasStar = false;
    bool hasHand = false;  // strikes a crate when it is swallowed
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
struct GateConfig {
    ElementColor color = ElementColor::Cyan;
    Cell position{0, 0};
};

struct LevelData {
    std::string levelId;
    int difficulty = 0;
    int duration = 0;  // seconds; 0: the level has no countdown
    int width = 0;
    int height = 0;
    std::vector<PieceConfig> pieces;
    std::vector<BallConfig> balls;  // on the floor
    std::vector<DispenserConfig> dispensers;
    std::vector<CrateConfig> crates;
    std::vector<GateConfig> gates;
    // Pieces, by their ids, that are joined into one with a segment for each.
    std::vector<std::vector<int>> connectedPieces;
    std::vector<Cell> walls;
    std::vector<Cell> floor;  // none: every cell that is no wall

    std::vector<Cell> FloorCells() const {
        if (!floor.empty()) return floor;
        std::vector<Cell> cells;
        for (int y = 0; y < height; ++y)
            for (int x = 0; x < width; ++x)
                if (std::ranges::find(walls, Cell(x, y)) == walls.end()) cells.emplace_back(x, y);
        return cells;
    }
};
