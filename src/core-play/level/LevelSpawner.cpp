/*
 * Builds a board from level data: a fresh LevelModel is created, and the views for floor, walls,
 * dispensers, pieces and balls are placed under one root object each. Inject has to run first,
 * because it supplies the view providers and the resolver that new objects receive. SpawnFromLevel
 * then clears the old board, creates the model and places the views, which are read from the model
 * or, for balls, from the level data. Afterwards the removal of a crate refreshes which pieces and
 * balls count as covered.
 */
#include "core-play/level/LevelSpawner.h"

#include "board-views/BallView.h"
#include "board-views/ColorUtilities.h"
#include "board-views/DispenserView.h"
#include "board-views/EmptyCellView.h"
#include "board-views/ObstacleView.h"
#include "board-views/pieces/PieceView.h"
#include "board-views/themes/BoardViewProviders.h"
#include "core-play/board/LayerConfig.h"
#include "core-play/model/DispenseGate.h"
#include "core-play/model/DispenserModel.h"
#include "core-play/model/LevelModel.h"
#include "core-play/model/PieceModel.h"
#include "engine/container/Resolver.h"
#include "engine/core/Log.h"
#include "engine/physics/Physics.h"
#include "engine/scene/SceneObject.h"

#include <fmt/format.h>

void LevelSpawner::Inject(Resolver& services) {
    _services = &services;
    services.Fill(_tileViewProvider);
    services.Fill(_obstacleViewProvider);
    services.Fill(_dispenserViewProvider);
    services.Fill(_pieceViewProvider);
    services.Fill(_ballsViewProvider);
    services.Fill(_piecesPaletteProvider);
    LayerConfig::LetPiecesPass(Physics::Get());
}

static std::shared_ptr<IDispenseGate> MakeDispenseGate(const LevelSpawner::Settings& settings) {
    if (!settings.useDispenseGate) return nullptr;
    if (settings.dispenseGateCooldownSeconds <= 0) return std::make_shared<AutoCompleteDispenseGate>();
    return std::make_shared<VisualDispenseGate>(settings.dispenseGateCooldownSeconds);
}

// An invalid size leaves five empty roots and no model, so GetLevelModel returns null. Otherwise
// the model has to exist before any view is placed, since floor, walls, dispensers, pieces and the
// crate coverage are read from it.
void LevelSpawner::SpawnFromLevel(const LevelData& level, const BoardContext& board) {
    ClearBoard();
    _boardContext = board;
    if (level.width < 1 || level.height < 1) {
        Log::Error("Invalid level size {}x{}.", level.width, level.height);
        return;
    }
    _levelModel = std::make_shared<LevelModel>(level, MakeDispenseGate(_settings));
    _pieceRemoved = _levelModel->OnPieceRemoved.Subscribe(this, &LevelSpawner::HandlePieceRemoved);
    // A board that is only shown leaves the current palette of ColorUtilities as it is.
    if (_settings.isPlayed) ColorUtilities::SetPalette(_piecesPaletteProvider->TryGetPalette());
    PlaceFloor();
    PlaceWalls();
    PlaceDispensers();
    PlacePieces();
    PlaceBalls(level.balls);
    if (_settings.spawnFromDispensers)
        for (const auto& dispenser : level.dispensers) PlaceBalls(dispenser.balls);
}

// The subscription goes first, so a model that others still share can't call back into this board
// once its views are gone. The tile pointers are cleared before the tiles they point to are
// destroyed.
void LevelSpawner::ClearBoard() {
    _pieceRemoved = {};
    _levelModel.reset();
    _emptyCellViews.clear();
    // For the first board the roots are still null, so nothing is destroyed and only the new child
    // is added.
    const auto renew = [this](SceneObject*& root, const char* name) {
        if (root) root->Destroy();
        root = &Object().AddChild(name);
    };
    renew(_cellsRoot, "Cells");
    renew(_obstaclesRoot, "Obstacles");
    renew(_dispensersRoot, "Dispensers");
    renew(_piecesRoot, "Pieces");
    renew(_ballsRoot, "Balls");
}

// Everything but pieces is placed at the anchor of its cell.
SceneObject& LevelSpawner::Place(const Template& from, SceneObject& parent, Cell cell, std::string name) {
    SceneObject& made =
        Instantiate(from, parent, {.services = _services, .position = _boardContext.GridToWorld(cell)});
    made.SetScale(_boardContext.VisualScale());
    made.SetName(std::move(name));
    return made;
}

// Tiles under card boxes are made but switched off, so GetEmptyCellView still finds them.
void LevelSpawner::PlaceFloor() {
    CellSet boxes;
    for (const auto& dispenser : _levelModel->Dispensers())
        if (dispenser->GetDispenserType() == DispenserType::CardBox) boxes.insert(dispenser->Position());

    const auto& gates = _levelModel->ColoredObstacleCells();
    for (const Cell cell : _levelModel->FloorCells()) {
        SceneObject& tile = Place(_tileViewProvider->TryGetTilePrefab(), *_cellsRoot, cell,
                                  fmt::format("Cell_{}_{}", cell.x, cell.y));
        auto& view = *tile.Find<EmptyCellView>();
        view.Setup(cell);
        if (const auto gate = gates.find(cell); gate != gates.end()) view.SetConstraintColor(gate->second);
        tile.SetActive(!boxes.contains(cell));
        _emptyCellViews[cell] = &view;
    }
}

void LevelSpawner::PlaceWalls() {
    CellSet playable(_levelModel->FloorCells().begin(), _levelModel->FloorCells().end());
    // Dispenser cells join the floor here, so the walls are worked out from both.
    for (const auto& dispenser : _levelModel->Dispensers()) playable.insert(dispenser->Position());
    Place(_obstacleViewProvider->TryGetObstaclePrefab(), *_obstaclesRoot, {0, 0}, "Obstacles")
        .Find<ObstacleView>()
        ->EnforceRules(playable, _boardContext.Width(), _boardContext.Height());
}

void LevelSpawner::PlaceDispensers() {
    for (const auto& dispenser : _levelModel->Dispensers()) {
        const Cell cell = dispenser->Position();
        Place(_dispenserViewProvider->TryGetDispenserPrefab(dispenser->GetDispenserType()), *_dispensersRoot,
              cell,
              fmt::format("Dispenser_{}_{}_{}", cell.x, cell.y, EnumName(dispenser->GetDispenserType())))
            .Find<DispenserView>()
            ->Bind(dispenser);
    }
}

// A piece with a single segment becomes, for example, Piece_7_Red; connected segments 3 and 5
// become SuperPiece_3_5.
static std::string NameOf(const PieceModel& piece) {
    if (piece.Segments().size() < 2) return fmt::format("Piece_{}_{}", piece.Id(), EnumName(piece.Color()));
    std::string name = "SuperPiece";
    for (const auto& segment : piece.Segments()) name += fmt::format("_{}", segment->id);
    return name;
}

void LevelSpawner::PlacePieces() {
    // Read once from the model, so each piece gets the complete set, including crates whose views
    // are made later in the loop.
    const CellSet crateCells = GetClosedCrateCoveredCellsSet();
    for (const auto& piece : _levelModel->Pieces()) {
        auto& view = Instantiate<PieceView>(_pieceViewProvider->TryGetPiecePrefab(), *_piecesRoot,
                                            {.services = _services});
        view.Object().SetName(NameOf(*piece));
        view.Object().SetScale(_boardContext.VisualScale());
        view.Setup(piece, _boardContext, _settings.pieceMovementSpeed);
        view.ApplyCrateOcclusion(crateCells);
    }
}

// Called for the balls on the floor and, if the settings ask for it, once more for the queue of
// each dispenser.
void LevelSpawner::PlaceBalls(const std::vector<BallConfig>& balls) {
    const CellSet crateCells = GetClosedCrateCoveredCellsSet();
    for (const auto& ball : balls) {
        const Cell cell = ball.position;
        auto& view = *Place(_ballsViewProvider->TryGetBallPrefab(ball.color), *_ballsRoot, cell,
                            fmt::format("Ball_{}_{}_{}", cell.x, cell.y, EnumName(ball.color)))
                          .Find<BallView>();
        view.Show(ball);
        view.SetCoveredByCrate(crateCells.contains(cell));
    }
}

void LevelSpawner::HandlePieceRemoved(std::shared_ptr<PieceModel> piece) {
    // Only crates hide what lies below them, so other removals leave the coverage unchanged.
    if (!piece->IsCrate()) return;
    const CellSet crateCells = GetClosedCrateCoveredCellsSet();
    for (PieceView* view : ActivePieces()) view->ApplyCrateOcclusion(crateCells);
    for (BallView* ball : _ballsRoot->FindAllBelow<BallView>(true)) {
        // The cell comes from where the ball is now, so one that has moved since it was spawned is
        // tested at its current place.
        const Cell cell = _boardContext.WorldToCell(glm::vec2(ball->Object().WorldPosition()));
        ball->SetCoveredByCrate(crateCells.contains(cell));
    }
}

template <class View>
static std::vector<View*> ViewsBelow(const SceneObject* root) {
    std::vector<View*> views;
    // A null root, as before the first board, gives an empty list. Only direct children are
    // visited, and each adds at most one view.
    for (int i = 0; root && i < root->ChildCount(); ++i)
        if (View* view = root->Child(i).Find<View>()) views.push_back(view);
    return views;
}

std::vector<PieceView*> LevelSpawner::ActivePieces() const {
    return ViewsBelow<PieceView>(_piecesRoot);
}

std::vector<DispenserView*> LevelSpawner::ActiveDispensers() const {
    return ViewsBelow<DispenserView>(_dispensersRoot);
}

EmptyCellView* LevelSpawner::GetEmptyCellView(Cell cell) const {
    const auto found = _emptyCellViews.find(cell);
    return found == _emptyCellViews.end() ? nullptr : found->second;
}

// Footprint cells are relative: a closed crate at (2,5) with the cells (0,0) and (1,0) covers
// (2,5) and (3,5). An opened crate adds nothing, and a cell shared by two crates is listed once.
CellSet LevelSpawner::GetClosedCrateCoveredCellsSet() const {
    CellSet cells;
    if (!_levelModel) return cells;
    for (const auto& piece : _levelModel->Pieces())
        if (piece->IsCrate() && piece->IsCrated())
            for (const Cell local : piece->Footprint()) cells.insert(piece->Position() + local);
    return cells;
}
