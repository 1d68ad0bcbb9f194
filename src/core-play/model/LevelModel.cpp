#include "core-play/model/LevelModel.h"

#include "core-play/model/DispenseGate.h"
#include "core-play/model/DispenserModel.h"
#include "core-play/model/PieceModel.h"

#include <algorithm>
#include <cstdlib>
#include <functional>
#include <limits>
#include <unordered_set>

static bool Takes(const PieceModel& piece, const BallConfig& ball) {
    const auto slots = piece.CollectActiveAbsorbSlots();
    return std::ranges::find(slots, SlotFor(ball)) != slots.end();
}

LevelModel::LevelModel(const LevelData& level, std::shared_ptr<IDispenseGate> dispenseGate)
    : _dispenseGate(std::move(dispenseGate)) {
    if (_dispenseGate) {
        _cooldownSubscription =
            _dispenseGate->OnCooldownCompleted.Subscribe([this](const DispenserModel& dispenser) {
                const auto keptAlive = weak_from_this().lock();
                HandleCooldownCompleted(dispenser);
            });
    }
    PlaceFloor(level);
    PlaceDispensers(level);
    PlacePieces(level);
}

void LevelModel::PlaceFloor(const LevelData& level) {
    _floorCells = level.FloorCells();
    _openFloor.insert(_floorCells.begin(), _floorCells.end());
    for (const GateConfig& gate : level.gates) {
        _gates[gate.position] = gate.color;
        if (_openFloor.insert(gate.position).second) _floorCells.push_back(gate.position);
    }
    for (const Cell wall : level.walls) _openFloor.erase(wall);
}

void LevelModel::PlaceDispensers(const LevelData& level) {
    for (const auto& config : level.dispensers) {
        const auto dispenser = std::make_shared<DispenserModel>(config);
        _openFloor.erase(config.position);
        for (const Cell cell : dispenser->TriggerCells()) _dispenserTriggers[cell] = dispenser;
        _dispensers.push_back(dispenser);
    }
}

void LevelModel::PlacePieces(const LevelData& level) {
    int crateId = 0;
    for (const auto& crate : level.crates)
        if (!crate.structure.empty()) AttachPiece(PieceModel::CreateCrate(--crateId, crate));

    std::unordered_map<int, const PieceConfig*> byId;
    if (!level.connectedPieces.empty())
        for (const auto& piece : level.pieces) byId[piece.id] = &piece;
    std::unordered_set<int> connected;
    for (const auto& group : level.connectedPieces) {
        std::vector<PieceConfig> members;
        for (const int id : group) {
            const auto member = byId.find(id);
            if (member == byId.end()) continue;
            connected.insert(id);
            if (!member->second->footprint.empty()) members.push_back(*member->second);
        }
        if (!members.empty()) AttachPiece(std::make_shared<PieceModel>(members, PieceModel::Kind::Connected));
    }
    for (const auto& piece : level.pieces)
        if (!connected.contains(piece.id) && !piece.footprint.empty())
            AttachPiece(std::make_shared<PieceModel>(piece));
}

void LevelModel::AttachPiece(std::shared_ptr<PieceModel> piece) {
    // A listener further down the chain may drop this level or the piece: both live until it is over.
    const auto by = [this, weak = std::weak_ptr(piece)](auto handle) {
        return [this, weak, handle](const auto&... args) {
            const auto keptAlive = weak_from_this().lock();
            handle(weak.lock(), args...);
        };
    };
    // After each of these it may want the ball of a dispenser where it stands.
    const auto serve = by([this](const auto& piece, const auto&...) { TryDispenseTo(piece); });
    _pieceSubscriptions[piece.get()] = {
        piece->OnPositionChanged.Subscribe(serve),
        piece->OnNextLayerPromoted.Subscribe(serve),
        piece->OnIceStateChanged.Subscribe(serve),
        piece->OnMysteryStateChanged.Subscribe(serve),
        piece->OnSegmentCompleted.Subscribe(by(std::bind_front(&LevelModel::HandleSegmentCompleted, this))),
        piece->OnCrateOpened.Subscribe(by(std::bind_front(&LevelModel::HandleCrateOpened, this))),
    };
    _pieces.push_back(std::move(piece));
}

void LevelModel::HandleSegmentCompleted(const std::shared_ptr<PieceModel>& piece,
                                        const PieceSegmentData& segment) {
    if (piece->Segments().size() > 1) {
        if (const auto index = piece->GetSegmentIndex(segment)) piece->RemoveSegment(*index);
    } else if (piece->IsComplete()) {
        DetachPiece(piece);
    }
}

void LevelModel::HandleCrateOpened(const std::shared_ptr<PieceModel>& crate) {
    if (!IsOnBoard(*crate)) return;
    TakeOffBoard(*crate);
    OnPieceRemoved(crate);
    CompleteLevelIfDone();
}

void LevelModel::HandleCooldownCompleted(const DispenserModel& dispenser) {
    // Everybody there is asked: who stands at two dispensers may get the other one's ball now.
    const auto triggerCells = dispenser.TriggerCells();
    for (const auto& piece : std::vector(_pieces))
        if (IsOnBoard(*piece) && !piece->IsIced() &&
            std::ranges::any_of(triggerCells, [&](Cell cell) { return piece->Covers(cell); }))
            TryDispenseTo(piece);
}

bool LevelModel::IsOnBoard(const PieceModel& piece) const {
    return _pieceSubscriptions.contains(&piece);
}

void LevelModel::TakeOffBoard(PieceModel& piece) {
    _pieceSubscriptions.erase(&piece);
    std::erase_if(_pieces, [&](const auto& other) { return other.get() == &piece; });
}

void LevelModel::DetachPiece(const std::shared_ptr<PieceModel>& piece) {
    if (!IsOnBoard(*piece)) return;
    TakeOffBoard(*piece);
    // Counted before anything else happens: nothing that this sets off may win the level too early.
    ++_closingPiecesCount;
    HitCovers();
    OnPieceRemoved(piece);
    if (piece->MustLeave()) OnPieceClosed(piece);
    piece->RaiseRemoved([weak = weak_from_this()] {
        const auto level = weak.lock();
        if (!level) return;
        --level->_closingPiecesCount;
        level->CompleteLevelIfDone();
    });
}

void LevelModel::HitCovers() {
    // A revealed piece is served at once, which can fill it and take it off the board.
    for (const auto& piece : std::vector(_pieces)) {
        if (!IsOnBoard(*piece)) continue;
        piece->HitIce();
        piece->HitMystery();
    }
}

void LevelModel::TryDispenseTo(const std::shared_ptr<PieceModel>& piece) {
    if (!_dispenseGate || _dispenserTriggers.empty()) return;
    for (const Cell local : piece->Footprint()) {
        const Cell cell = piece->Position() + local;
        const auto dispenser = TryGetDispenserAtCell(cell);
        if (!dispenser || std::ranges::find(_offering, dispenser.get()) != _offering.end()) continue;
        const auto ball = dispenser->TryPeek();
        if (!ball || !Takes(*piece, *ball)) continue;
        if (!_dispenseGate->TryBeginDispense(*dispenser)) continue;

        // The ball stays in its queue until it is taken. What the offer sets off must not be offered it
        // again.
        struct Offer {
            std::vector<const DispenserModel*>& open;
            ~Offer() { open.pop_back(); }
        };
        _offering.push_back(dispenser.get());
        const Offer offer{_offering};
        OnBallDispensed(piece, dispenser, cell, *ball);
        return;
    }
}

std::shared_ptr<DispenserModel> LevelModel::TryGetDispenserAtCell(Cell cell) const {
    const auto found = _dispenserTriggers.find(cell);
    return found == _dispenserTriggers.end() ? nullptr : found->second;
}

static bool IsClosedCrate(const PieceModel& piece) {
    return piece.IsCrate() && piece.IsCrated();
}

bool LevelModel::IsUnderCrate(Cell cell) const {
    return std::ranges::any_of(
        _pieces, [&](const auto& piece) { return IsClosedCrate(*piece) && piece->Covers(cell); });
}

bool LevelModel::CanBeDragged(const PieceModel& piece) const {
    return !piece.IsCrate() && !piece.IsLocked() && !piece.IsIced() &&
           !std::ranges::all_of(piece.Footprint(),
                                [&](Cell local) { return IsUnderCrate(piece.Position() + local); });
}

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

// Nobody sees the colour of a stone, so no gate knows it.
bool LevelModel::DoGatesAllow(const PieceModel& piece, Cell anchor) const {
    return std::ranges::all_of(piece.Footprint(), [&](Cell local) {
        const auto gate = _gates.find(anchor + local);
        return gate == _gates.end() ||
               (!piece.IsObstacle() && piece.TryGetActiveColorAtLocal(local) == gate->second);
    });
}

bool LevelModel::CanRestAt(const PieceModel& piece, Cell anchor) const {
    const auto isFree = [&](Cell local) {
        const Cell cell = anchor + local;
        return _openFloor.contains(cell) && std::ranges::none_of(_pieces, [&](const auto& other) {
                   if (other.get() == &piece || !other->Covers(cell)) return false;
                   return anchor != piece.Position() || !IsClosedCrate(*other);  // it lies under that already
               });
    };
    return std::ranges::all_of(piece.Footprint(), isFree) && DoGatesAllow(piece, anchor);
}

void LevelModel::ApplyKeyToAllPieces(ElementColor key) {
    for (const auto& piece : std::vector(_pieces))
        if (IsOnBoard(*piece)) piece->ApplyKey(key);
}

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
    if (const auto crate = TryGetHammerTargetPiece(ball)) crate->HitCrate();
}

bool LevelModel::IsCleared() const {
    return std::ranges::none_of(_pieces, [](const auto& piece) { return piece->MustLeave(); });
}

bool LevelModel::IsVictoryPending() const {
    return !_levelCompleteRaised && _closingPiecesCount > 0 && IsCleared();
}

void LevelModel::CompleteLevelIfDone() {
    if (_closingPiecesCount == 0 && IsCleared()) CompleteLevel();
}

void LevelModel::CompleteLevel() {
    if (std::exchange(_levelCompleteRaised, true)) return;
    OnLevelCompleted();
}
