#pragma once

#include "core-play/model/Cell.h"
#include "engine/core/Event.h"
#include "engine/scene/Ref.h"

#include <glm/vec2.hpp>

#include <memory>

class BallView;
class LevelSpawner;
class PieceSegmentView;
class PieceView;
class SceneObject;

// A ball that a piece has taken, from that moment until it has sunk in: nobody else can take it, nothing
// bumps into it, and the piece doesn't close before it has landed. One that is gone on its way, with its
// board or by itself, lets the piece go, too.
class BallInFlight final : public std::enable_shared_from_this<BallInFlight> {
public:
    // It lies where it was until it is moved. `local` is the cell of the piece that it goes to.
    static std::shared_ptr<BallInFlight> Take(BallView& ball, PieceView& piece, int segment, Cell local);
    ~BallInFlight();
    BallInFlight(const BallInFlight&) = delete;
    BallInFlight& operator=(const BallInFlight&) = delete;

    // It comes from afar: the piece doesn't look fed before it has landed.
    void ComeFromAfar();
    // The piece counts it now, and has what it carries. Once; this may fill the piece. `from` is the cell
    // where the ball lay.
    void Count(LevelSpawner& board, Cell from);
    // It hops onto its cell from wherever it is, and sinks in.
    void Land();

    // Null when it is gone.
    BallView* Ball() const;
    // The middle of its cell, where that is now.
    glm::vec2 Target() const;
    const Ref<PieceView>& Piece() const { return _piece; }

private:
    BallInFlight(BallView& ball, PieceView& piece, int segment, Cell local);
    SceneObject* Segment() const;

    Ref<BallView> _ball;
    Ref<PieceView> _piece;
    Ref<SceneObject> _segment;
    Ref<PieceSegmentView> _awaiting;
    int _segmentIndex;
    glm::vec2 _place;     // in the segment
    bool _isTold = true;  // to those who count balls
};

// Hears of all balls that pieces take.
struct BallFlights {
    static BallFlights& Get();

    Event<const BallInFlight&> OnTaken;
    Event<const BallInFlight&> OnLanded;
};
