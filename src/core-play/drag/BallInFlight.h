#pragma once

#include "core-play/model/Cell.h"
#include "engine/core/Event.h"
#include "engine/scene/Ref.h"

#include <glm/vec2.hpp>

#include <memory>

class BallView;
class LevelSpawner;
class PieceView;
class SceneObject;

// A ball on its way into a piece. No other piece can take it, it collides with nothing, and the piece doesn't
// close before the ball has landed or been destroyed.
class BallInFlight final : public std::enable_shared_from_this<BallInFlight> {
public:
    // Leaves the ball where it is. `local` is the cell of the piece that it goes to.
    static std::shared_ptr<BallInFlight> Take(BallView& ball, PieceView& piece, int segment, Cell local);
    ~BallInFlight();
    BallInFlight(const BallInFlight&) = delete;
    BallInFlight& operator=(const BallInFlight&) = delete;

    // Counts the ball in the piece, which may fill it, and applies the key and the hand it carries. To be
    // called once; `from` is the cell where the ball lay.
    void Count(LevelSpawner& board, Cell from);
    // The ball hops onto its cell from its current position and sinks in.
    void Land();

    // Null once the ball or its piece is gone.
    BallView* Ball() const;
    // The current middle of the cell it goes to.
    glm::vec2 Target() const;
    const Ref<PieceView>& Piece() const { return _piece; }

private:
    BallInFlight(BallView& ball, PieceView& piece, int segment, Cell local);
    SceneObject* Segment() const;

    Ref<BallView> _ball;
    Ref<PieceView> _piece;
    Ref<SceneObject> _segment;
    int _segmentIndex;
    glm::vec2 _place;         // relative to the segment
    bool _isReported = true;  // to BallFlights and the combo tracker
};

// Reports all balls that pieces take, except on boards that are only shown.
struct BallFlights {
    static BallFlights& Get();

    Event<const BallInFlight&> OnTaken;
    Event<const BallInFlight&> OnLanded;
};
