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

// Creates a level's model and all views on its board.
class LevelSpawner final : public Component {
public:
    struct Settings {
        bool spawnFromDispensers = false;          // also shows each waiting ball at its own cell
        bool useDispenseGate = true;               // without a gate, dispensers hand out nothing
        float dispenseGateCooldownSeconds = 0.3f;  // 0: no pause between two balls
        float pieceMovementSpeed = 60;
        // False for a board that is only shown: the balls that its pieces take aren't reported.
        bool isPlayed = true;
    };
    explicit LevelSpawner(Settings settings) : _settings(settings) {}

    // Replaces the previous board. The new one uses the currently selected themes.
    void SpawnFromLevel(const LevelData& level, const BoardContext& board);

    bool IsPlayed() const { return _settings.isPlayed; }
    // Null when there is no board.
    const std::shared_ptr<LevelModel>& GetLevelModel() const { return _levelModel; }
    const BoardContext& GetBoardContext() const { return _boardContext; }
    // All existing pieces, closing ones included: crates, then connected pieces, then single ones.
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
    void PlaceBalls(const std::vector<BallConfig>& balls);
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
    // Children of this object that hold the board's views.
    SceneObject* _cellsRoot = nullptr;
    SceneObject* _obstaclesRoot = nullptr;
    SceneObject* _dispensersRoot = nullptr;
    SceneObject* _piecesRoot = nullptr;
    SceneObject* _ballsRoot = nullptr;
    CellMap<EmptyCellView*> _emptyCellViews;
};
