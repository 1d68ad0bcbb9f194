#pragma once

#include "core-play/level/BoardContext.h"
#include "core-play/model/LevelData.h"
#include "engine/core/Event.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"

#include <memory>
#include <vector>

class DispenserView;
class EmptyCellView;
class LevelModel;
class PieceView;

// Makes a level playable: its rules, and on the board all that one sees of it.
class LevelSpawner final : public Component {
public:
    struct Settings {
        Ref<SceneObject> cellsRoot, obstaclesRoot, dispensersRoot, piecesRoot, ballsRoot;
        float dispenseGateCooldownSeconds = 0.3f;  // 0: no pause between two balls
        float pieceMovementSpeed = 60;
    };
    explicit LevelSpawner(Settings settings);

    // Takes the former board away.
    void SpawnFromLevel(const LevelData& level, const BoardContext& board);
    // Asks for the templates of the themes again; the next level shows them.
    void OnThemeChanged();

    // Null before the first level.
    const std::shared_ptr<LevelModel>& GetLevelModel() const { return _levelModel; }
    const BoardContext& GetBoardContext() const { return _boardContext; }
    // Live lists. Pieces: crates first, then connected pieces, then single ones.
    const std::vector<PieceView*>& ActivePieces() const { return _activePieceViews; }
    const std::vector<DispenserView*>& ActiveDispensers() const { return _activeDispensers; }
    EmptyCellView* GetEmptyCellView(Cell cell) const;
    // The cells under crates that are still closed.
    CellSet GetClosedCrateCoveredCellsSet() const;

private:
    std::shared_ptr<LevelModel> _levelModel;
    BoardContext _boardContext;
    std::vector<PieceView*> _activePieceViews;
    std::vector<DispenserView*> _activeDispensers;
    CellMap<EmptyCellView*> _emptyCellViews;
};
