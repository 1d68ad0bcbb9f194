#pragma once

#include "core-play/board/BoardContext.h"
#include "core-play/model/LevelData.h"
#include "engine/core/Event.h"
#include "engine/scene/Component.h"

#include <memory>
#include <string>
#include <vector>

class BoardViewBallsProvider;
class BoardViewDispenserProvider;
class BoardViewObstacleProvider;
class BoardViewPieceProvider;
class BoardViewTileProvider;
class DispenserView;
class EmptyCellView;
class LevelModel;
class PieceModel;
class PiecesPaletteProvider;
class PieceView;
struct Template;

// Makes a level playable: its rules, and on the board all that one sees of it.
class LevelSpawner final : public Component {
public:
    struct Settings {
        float dispenseGateCooldownSeconds = 0.3f;  // 0: no pause between two balls
        float pieceMovementSpeed = 60;
        // Otherwise it is only looked at, and nobody hears of the balls that its pieces take.
        bool isPlayed = true;
    };
    explicit LevelSpawner(Settings settings) : _settings(settings) {}

    // Takes the former board away. The new one shows the themes that are chosen now.
    void SpawnFromLevel(const LevelData& level, const BoardContext& board);

    bool IsPlayed() const { return _settings.isPlayed; }
    // Null when there is no board.
    const std::shared_ptr<LevelModel>& GetLevelModel() const { return _levelModel; }
    const BoardContext& GetBoardContext() const { return _boardContext; }
    // All that still exist, closing ones included: crates, then connected pieces, then single ones.
    std::vector<PieceView*> ActivePieces() const;
    std::vector<DispenserView*> ActiveDispensers() const;
    EmptyCellView* GetEmptyCellView(Cell cell) const;
    // The cells under crates that are still closed.
    CellSet GetClosedCrateCoveredCellsSet() const;

    void Inject(Resolver& services) override;

private:
    SceneObject& Place(const Template& from, SceneObject& parent, Cell cell, std::string name);
    void ClearBoard();
    void PlaceFloor();
    void PlaceWalls();
    void PlaceDispensers();
    void PlacePieces();
    void PlaceBalls(const LevelData& level);
    void HandlePieceRemoved(std::shared_ptr<PieceModel> piece);

    Settings _settings;
    Resolver* _services = nullptr;
    BoardViewTileProvider* _tileViewProvider = nullptr;
    BoardViewObstacleProvider* _obstacleViewProvider = nullptr;
    BoardViewDispenserProvider* _dispenserViewProvider = nullptr;
    BoardViewPieceProvider* _pieceViewProvider = nullptr;
    BoardViewBallsProvider* _ballsViewProvider = nullptr;
    PiecesPaletteProvider* _piecesPaletteProvider = nullptr;

    std::shared_ptr<LevelModel> _levelModel;
    Subscription _pieceRemoved;
    BoardContext _boardContext;
    // Below this object; their children are the board.
    SceneObject* _cellsRoot = nullptr;
    SceneObject* _obstaclesRoot = nullptr;
    SceneObject* _dispensersRoot = nullptr;
    SceneObject* _piecesRoot = nullptr;
    SceneObject* _ballsRoot = nullptr;
    CellMap<EmptyCellView*> _emptyCellViews;
};
