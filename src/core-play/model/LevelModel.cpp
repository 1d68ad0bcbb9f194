/*
 * Runs the rules of a board in play: it puts the floor, dispensers and pieces of a level on a
 * grid, hands balls to pieces beside dispensers, takes filled pieces and opened crates away, and
 * reports when nothing that must leave is left. After set-up it is driven by events: a piece that
 * moves, changes its layer, lock, ice or mystery state or loses a segment is offered a ball again,
 * and so are the pieces at a dispenser whose cooldown ends. Membership of the board is defined by
 * `_pieceSubscriptions`, while the grid and `_pieces` are kept in step with it. Since a listener
 * may change the board during a call, loops that raise events run over copies and check IsOnBoard
 * again.
 */
#include "core-play/model/LevelModel.h"

#include "core-play/model/DispenseGate.h"
#include "core-play/model/DispenserModel.h"
#include "core-play/model/PieceModel.h"

#include <algorithm>
#include <cstdlib>
#include <limits>
#include <unordered_set>

// Footprints are relative to the piece, so its position is added to get cells of the board: a
// local (1,0) of a piece at (2,3) becomes (3,3).
static std::vector<Cell> CellsOf(const PieceModel& piece) {
    std::vector<Cell> cells = piece.Footprint();
    for (Cell& cell : cells) cell += piece.Position();
    return cells;
}

// The order matters within the floor, as walls must be known before the remaining cells are
// filled. No ball is handed out here, since attaching a piece doesn't try the dispensers; that
// starts with the first event.
LevelModel::LevelModel(const LevelData& level, std::shared_ptr<IDispenseGate> dispenseGate)
    : _grid(level.width, level.height) {
    SetDispenseGate(std::move(dispenseGate));
    PlaceFloor(level);
    PlaceDispensers(level);
    PlacePieces(level);
}

// The old subscription is dropped before the new one is made, so that a replaced gate no longer
// reaches this level. With a null gate no dispenser hands out anything.
void LevelModel::SetDispenseGate(std::shared_ptr<IDispenseGate> gate) {
    _dispenseGate = std::move(gate);
    _cooldownSubscription = {};
    if (!_dispenseGate) return;
    _cooldownSubscription =
        _dispenseGate->OnCooldownCompleted.Subscribe([this](const DispenserModel& dispenser) {
            // Holds the level until the handler returns, since handing out a ball calls listeners
            // that may release it.
            const auto keptAlive = weak_from_this().lock();
            HandleCooldownCompleted(dispenser);
        });
}

// The grid lists its occupants by pointer, so a tile is stored in `_staticFootprints` first and
// that stored element is registered, not a temporary.
void LevelModel::PlaceTile(GridLayer layer, Cell cell) {
    _grid.Register(_staticFootprints.emplace_back(layer, cell));
}

void LevelModel::RegisterEmptyCell(Cell cell) {
    _floorCells.push_back(cell);
    PlaceTile(GridLayer::Empty, cell);
}

void LevelModel::PlaceFloor(const LevelData& level) {
    for (const auto& wall : level.obstacles) RegisterObstacle(wall.position);
    for (const Cell cell : level.emptyCells) RegisterEmptyCell(cell);
    // Without a list of floor cells, each cell that isn't a wall becomes floor: a 3 by 2 level
    // with one wall gets 5 floor cells.
    if (level.emptyCells.empty()) {
        for (int y = 0; y < Height(); ++y)
            for (int x = 0; x < Width(); ++x)
                if (!_grid.HasLayer({x, y}, GridLayer::Obstacle)) RegisterEmptyCell({x, y});
    }
    for (const auto& obstacle : level.coloredInGameObstacles) {
        RegisterColoredObstacle(obstacle.position, obstacle.colorThatCanPassThrough);
        // A gate needs floor under it, because CanRestAt refuses cells without the Empty layer.
        // The check keeps a cell that is floor already from entering `_floorCells` twice.
        if (!_grid.HasLayer(obstacle.position, GridLayer::Empty)) RegisterEmptyCell(obstacle.position);
    }
}

// Null and a dispenser that is already listed are ignored.
void LevelModel::RegisterDispenser(std::shared_ptr<DispenserModel> dispenser) {
    if (dispenser && std::ranges::find(_dispensers, dispenser) == _dispensers.end())
        _dispensers.push_back(std::move(dispenser));
}

void LevelModel::RegisterDispenserCell(Cell cell, DispenserType type) {
    PlaceTile(type == DispenserType::Tower ? GridLayer::TowerDispenser : GridLayer::CardBoxDispenser, cell);
}

// A cell triggers one dispenser at most. If two claim the same cell, the one registered last gets
// it.
void LevelModel::RegisterDispenserTrigger(Cell cell, std::shared_ptr<DispenserModel> dispenser) {
    _dispenserTriggers[cell] = std::move(dispenser);
}

void LevelModel::PlaceDispensers(const LevelData& level) {
    for (const auto& config : level.dispensers) {
        const auto dispenser = std::make_shared<DispenserModel>(config);
        RegisterDispenser(dispenser);
        RegisterDispenserCell(config.position, config.dispenserType);
        for (const Cell cell : dispenser->TriggerCells()) RegisterDispenserTrigger(cell, dispenser);
    }
}

void LevelModel::PlacePieces(const LevelData& level) {
    // Crates have no id in the level data, so they count down from -1, apart from pieces with ids
    // of zero or more. A crate without cells uses up no number: for an empty one followed by two
    // others, the ids are -1 and -2.
    int crateId = 0;
    for (const auto& crate : level.crates)
        if (!crate.structure.empty()) AttachPiece(PieceModel::CreateCrate(--crateId, crate));

    // Points into `level.pieces`, so it is valid only during this call. If an id occurs twice, the
    // later piece is found.
    std::unordered_map<int, const PieceConfig*> byId;
    if (!level.connectedPieces.empty())
        for (const auto& piece : level.pieces) byId[piece.id] = &piece;
    std::unordered_set<int> connected;
    for (const auto& group : level.connectedPieces) {
        std::vector<PieceConfig> members;
        for (const int id : group.connectedPiecesIds) {
            const auto member = byId.find(id);
            if (member == byId.end()) continue;
            // Marks the piece as part of a group, so that the last loop doesn't place it a second
            // time on its own.
            connected.insert(id);
            if (!member->second->footprint.empty()) members.push_back(*member->second);
        }
        if (!members.empty()) AttachPiece(std::make_shared<PieceModel>(members, PieceModel::Kind::Connected));
    }
    for (const auto& piece : level.pieces)
        if (!connected.contains(piece.id) && !piece.footprint.empty())
            AttachPiece(std::make_shared<PieceModel>(piece));
}

// Does nothing for a piece that is on the board already, so its handlers aren't subscribed twice.
void LevelModel::AttachPiece(std::shared_ptr<PieceModel> piece) {
    if (IsOnBoard(*piece)) return;
    // A listener may release this level or the piece, so both are kept alive during the call.
    const auto by = [this, weak = std::weak_ptr(piece)](auto handler) {
        // The piece is captured weakly because the handler hangs on the piece's own events; a
        // strong pointer would let the piece keep itself alive.
        return [this, weak, handler](const auto&... args) {
            const auto keptAlive = weak_from_this().lock();
            (this->*handler)(weak.lock(), args...);
        };
    };
    _pieceSubscriptions[piece.get()] = {
        piece->OnPositionChanged.Subscribe(by(&LevelModel::HandlePositionChanged)),
        piece->OnNextLayerPromoted.Subscribe(by(&LevelModel::HandleNextLayerPromoted)),
        piece->OnSegmentCompleted.Subscribe(by(&LevelModel::HandleSegmentCompleted)),
        piece->OnLockStateChanged.Subscribe(by(&LevelModel::TryDispenseTo)),
        piece->OnIceStateChanged.Subscribe(by(&LevelModel::TryDispenseTo)),
        piece->OnMysteryStateChanged.Subscribe(by(&LevelModel::TryDispenseTo)),
        piece->OnCrateOpened.Subscribe(by(&LevelModel::HandleCrateOpened)),
        piece->OnSpecialCollectableAnimationStart.Subscribe(
            [](const std::any&, const std::function<void()>& then) {
                // The model has no animation to wait for, so the continuation runs at once.
                if (then) then();
            }),
    };
    _grid.Register(*piece);
    _pieces.push_back(piece);
    // Raised last, so that listeners find the piece in both the grid and the list.
    OnPieceAdded(std::move(piece));
}

void LevelModel::HandlePositionChanged(const std::shared_ptr<PieceModel>& piece, Cell from, Cell to) {
    _grid.Move(*piece, from, to);
    TryDispenseTo(piece);
}

void LevelModel::HandleNextLayerPromoted(const std::shared_ptr<PieceModel>& piece, const PieceSegmentData&) {
    TryDispenseTo(piece);  // a dispenser's front ball may match the new colour
}

// A piece with several segments loses them one by one. With three, the first two to be filled are
// cut off while the rest stays on the board; the last one takes the first branch and the whole
// piece leaves, provided that it is complete.
void LevelModel::HandleSegmentCompleted(const std::shared_ptr<PieceModel>& piece,
                                        const PieceSegmentData& segment) {
    if (piece->Segments().size() < 2) {
        if (piece->IsComplete()) DetachPiece(piece);
        return;
    }
    const auto index = piece->GetSegmentIndex(segment);
    if (!index) return;
    // Must come before RemoveSegment, while the footprint still has the cells of the segment;
    // otherwise these would stay occupied in the grid.
    _grid.Unregister(*piece);
    piece->RemoveSegment(*index);
    // A listener may have taken the piece off the board while the segment was removed. Registering
    // it then would leave a ghost in the grid.
    if (!IsOnBoard(*piece)) return;
    _grid.Unregister(*piece);  // in case a listener has registered it again already
    _grid.Register(*piece);
    TryDispenseTo(piece);  // its other parts may stand at another dispenser
}

// An opened crate doesn't go through DetachPiece, so it neither hits ice and mystery covers nor
// delays the victory. Pieces that it sealed may now be served, so its cells are tried once it is
// off the grid.
void LevelModel::HandleCrateOpened(const std::shared_ptr<PieceModel>& crate) {
    if (!IsOnBoard(*crate)) return;
    TakeOffBoard(*crate);
    OnPieceRemoved(crate);
    TryDispenseOn(CellsOf(*crate));
    CompleteLevelIfDone();
}

void LevelModel::HandleCooldownCompleted(const DispenserModel& dispenser) {
    TryDispenseOn(dispenser.TriggerCells());
}

bool LevelModel::IsOnBoard(const PieceModel& piece) const {
    return _pieceSubscriptions.contains(&piece);
}

// Callers must hold a shared pointer to the piece, as the one in `_pieces` may be the last other
// owner. Erasing the subscriptions comes first: from then on IsOnBoard is false and the piece's
// events no longer reach the level.
void LevelModel::TakeOffBoard(PieceModel& piece) {
    _pieceSubscriptions.erase(&piece);
    _grid.Unregister(piece);
    std::erase_if(_pieces, [&](const auto& other) { return other.get() == &piece; });
}

void LevelModel::DetachPiece(const std::shared_ptr<PieceModel>& piece) {
    if (!IsOnBoard(*piece)) return;
    TakeOffBoard(*piece);
    // Counted first, so that nothing triggered below can win the level too early.
    ++_closingPiecesCount;
    // The leaving piece is off the list by now, so it doesn't hit itself. Each departure is one
    // hit: a piece with an ice count of 2 needs two of them.
    HitCovers();
    OnPieceRemoved(piece);
    if (piece->MustLeave()) OnPieceClosed(piece);
    // The level can complete only after the callback has run for each closing piece. With two of
    // them the count is 2; the first callback lowers it to 1 and nothing happens, the second makes
    // it 0 and the level completes if it is cleared.
    piece->RaiseRemoved([weak = weak_from_this()] {
        const auto level = weak.lock();
        if (!level) return;
        --level->_closingPiecesCount;
        level->CompleteLevelIfDone();
    });
}

void LevelModel::HitCovers() {
    // Iterates over a copy: a revealed piece may be served, filled and removed at once.
    for (const auto& piece : std::vector(_pieces)) {
        if (!IsOnBoard(*piece)) continue;
        piece->HitIce();
        piece->HitMystery();
    }
}

void LevelModel::TryDispenseOn(const std::vector<Cell>& cells) {
    // Tries all pieces there, as one that stands at two dispensers may be served by the other one.
    for (const auto& piece : std::vector(_pieces))
        if (IsOnBoard(*piece) && std::ranges::find_first_of(cells, CellsOf(*piece)) != cells.end())
            TryDispenseTo(piece);
}

// Locked pieces are served as well, sealed ones once they are free.
void LevelModel::TryDispenseTo(const std::shared_ptr<PieceModel>& piece) {
    // A piece gets at most one ball per call; further ones follow from later events, such as the
    // end of the cooldown.
    if (_dispenserTriggers.empty() || IsSealed(*piece)) return;
    TryCollectFromDispensersForFootprint(CellsOf(*piece), piece->CollectActiveAbsorbSlots(),
                                         [&](const auto& dispenser, Cell cell, const BallConfig& ball) {
                                             OnBallDispensed(piece, dispenser, cell, ball);
                                         });
}

// Goes through the cells in footprint order and stops at the first dispenser that can serve. If a
// piece that takes only blue stands at one with a red ball in front and then at one with a blue
// ball, the first is passed over and the second hands out.
void LevelModel::TryCollectFromDispensersForFootprint(const std::vector<Cell>& cells,
                                                      const std::vector<AbsorbSlot>& slots,
                                                      const DispenseHandler& handOut) {
    if (!_dispenseGate) return;
    for (const Cell cell : cells) {
        const auto dispenser = TryGetDispenserAtCell(cell);
        if (!dispenser || std::ranges::find(_offering, dispenser.get()) != _offering.end()) continue;
        const auto ball = dispenser->TryPeek();
        if (!ball || std::ranges::find(slots, SlotFor(*ball)) == slots.end()) continue;
        // Asked last, because a yes begins a dispense, which mustn't happen for a ball that has no
        // matching slot.
        if (!_dispenseGate->TryBeginNormalDispense(*dispenser)) continue;

        // The ball stays in its queue until it is taken, so nested calls must not offer it again.
        struct Offer {
            std::vector<const DispenserModel*>& open;
            ~Offer() { open.pop_back(); }
        };
        // Nested offers open and close in reverse order, so the destructor's pop_back removes
        // exactly this entry, also when the handler throws.
        _offering.push_back(dispenser.get());
        const Offer offer{_offering};
        return handOut(dispenser, cell, *ball);
    }
}

std::shared_ptr<DispenserModel> LevelModel::TryGetDispenserAtCell(Cell cell) const {
    const auto found = _dispenserTriggers.find(cell);
    return found == _dispenserTriggers.end() ? nullptr : found->second;
}

// Grid occupants include plain tiles, for which the cast gives null and the answer is false.
static bool IsClosedCrate(const IGridFootprint& footprint) {
    const auto* piece = dynamic_cast<const PieceModel*>(&footprint);
    return piece && piece->IsCrate() && piece->IsCrated();
}

bool LevelModel::IsUnderCrate(Cell cell) const {
    const auto* place = _grid.GetCell(cell);
    return place &&
           std::ranges::any_of(place->occupants, [](const auto* each) { return IsClosedCrate(*each); });
}

bool LevelModel::CanBeDragged(const PieceModel& piece) const {
    return !piece.IsCrate() && !piece.IsLocked() && !IsSealed(piece);
}

// Under ice or entirely under closed crates.
bool LevelModel::IsSealed(const PieceModel& piece) const {
    // One uncovered cell is enough to unseal a piece. A closed crate counts as sealed itself,
    // since it occupies its own cells, and so it is never offered a ball.
    return piece.IsIced() || std::ranges::all_of(piece.Footprint(), [&](Cell local) {
               return IsUnderCrate(piece.Position() + local);
           });
}

// Returns the cell relative to the piece, or nothing if no segment takes the ball. Squared
// distances suffice for comparing: from a dispenser at (0,0), a piece at (2,1) with locals (0,0)
// and (1,0) gives 5 and 10, so (0,0) wins. On a tie the cell found first stays.
std::optional<Cell> LevelModel::FindTaker(const PieceModel& piece, const DispenserModel& dispenser,
                                          const BallConfig& ball) const {
    std::optional<Cell> nearest;
    int shortest = std::numeric_limits<int>::max();
    for (int i = 0; i < int(piece.Segments().size()); ++i) {
        if (piece.GetAbsorbSlot(i) != SlotFor(ball)) continue;
        for (const Cell local : piece.Segments()[i]->locals) {
            const Cell way = piece.Position() + local - dispenser.Position();
            const int distance = way.x * way.x + way.y * way.y;
            if (distance >= shortest) continue;
            nearest = local;
            shortest = distance;
        }
    }
    return nearest;
}

// Gates never let obstacles pass, as their colour isn't visible.
bool LevelModel::CanPlacePieceAt(const PieceModel& piece, Cell anchor) const {
    // Checks gates only; floor and other pieces are up to CanRestAt. Each cell counts by itself: a
    // piece with red at (0,0) and blue at (1,0) fits a blue gate at (2,0) from anchor (1,0), but
    // not from (2,0).
    if (piece.Footprint().empty()) return false;
    if (_coloredObstacleCells.empty()) return true;
    return std::ranges::all_of(piece.Footprint(), [&](Cell local) {
        const auto obstacle = _coloredObstacleCells.find(anchor + local);
        return obstacle == _coloredObstacleCells.end() ||
               (!piece.IsObstacle() && piece.TryGetActiveColorAtLocal(local) == obstacle->second);
    });
}

bool LevelModel::CanRestAt(const PieceModel& piece, Cell anchor) const {
    const auto isFree = [&](Cell local) {
        const Cell cell = anchor + local;
        if (!_grid.HasLayer(cell, GridLayer::Empty) || _grid.HasLayer(cell, GridLayer::NonPlayableTile))
            return false;
        // GetCell can be dereferenced here because the cell was just found to have a floor layer.
        return std::ranges::none_of(_grid.GetCell(cell)->occupants, [&](const IGridFootprint* other) {
            if (other->Layer() != GridLayer::Piece || other == &piece) return false;
            // A closed crate over the piece is accepted only where the piece already stands; at
            // another anchor it blocks like any other piece.
            return anchor != piece.Position() || !IsClosedCrate(*other);  // it may lie under a crate
        });
    };
    return std::ranges::all_of(piece.Footprint(), isFree) && CanPlacePieceAt(piece, anchor);
}

void LevelModel::ApplyKeyToAllPieces(const BallKeyConfig& key) {
    // A key may open a lock, which leads to a dispense and perhaps to a removal, hence the copy
    // and the check.
    for (const auto& piece : std::vector(_pieces))
        if (IsOnBoard(*piece)) piece->ApplyKeyFromBall(key);
}

// Picks the closed crate with the fewest steps, horizontal plus vertical, from the ball to its
// nearest cell: from (2,3) to (4,2) it is 3. On a tie the lower id wins, which is the crate placed
// later, as their ids count down. Null if no crate is closed.
std::shared_ptr<PieceModel> LevelModel::TryGetHammerTargetPiece(Cell ball) const {
    std::shared_ptr<PieceModel> target;
    int shortest = std::numeric_limits<int>::max();
    for (const auto& piece : _pieces) {
        if (!piece->IsCrate() || !piece->IsCrated()) continue;
        int distance = std::numeric_limits<int>::max();
        for (const Cell local : piece->Footprint()) {
            const Cell way = piece->Position() + local - ball;
            distance = std::min(distance, std::abs(way.x) + std::abs(way.y));
        }
        const bool isNearer = distance < shortest || (distance == shortest && piece->Id() < target->Id());
        if (target && !isNearer) continue;
        target = piece;
        shortest = distance;
    }
    return target;
}

void LevelModel::ApplyHammerBallConsumed(Cell ball) {
    ApplyHammerHit(TryGetHammerTargetPiece(ball));
}

void LevelModel::ApplyHammerHit(const std::shared_ptr<PieceModel>& crate) {
    if (crate) crate->HitCrate();
}

void LevelModel::RefreshPieceOccupancy(PieceModel& piece, Cell oldPosition, std::vector<Cell> oldFootprint) {
    // The grid takes local cells relative to the current position, so the old ones are shifted:
    // after a move from (2,0) to (3,0), the old local (0,0) becomes (-1,0), which is again (2,0)
    // on the board.
    for (Cell& local : oldFootprint) local += oldPosition - piece.Position();
    _grid.UnregisterLocalCells(piece, oldFootprint);
    if (IsOnBoard(piece)) _grid.Register(piece);
}

bool LevelModel::IsCleared() const {
    return std::ranges::none_of(_pieces, [](const auto& piece) { return piece->MustLeave(); });
}

// True between the departure of the last piece that must leave and the end of its removal, when
// the win is certain but not yet announced.
bool LevelModel::IsVictoryPending() const {
    return !_levelCompleteRaised && _closingPiecesCount > 0 && IsCleared();
}

void LevelModel::CompleteLevelIfDone() {
    if (_closingPiecesCount == 0 && IsCleared()) CompleteLevel();
}

void LevelModel::CompleteLevel() {
    // The flag is set before the event is raised, so a listener that gets back here can't announce
    // the completion twice.
    if (std::exchange(_levelCompleteRaised, true)) return;
    OnLevelCompleted();
}
