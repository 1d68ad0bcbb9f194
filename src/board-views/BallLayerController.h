#pragma once

#include "core-play/model/PieceModel.h"
#include "engine/core/Event.h"
#include "engine/scene/Layer.h"

#include <functional>
#include <span>
#include <vector>

class BallView;
class SceneObject;
enum class SortingLayer : std::uint8_t;

// Knows all balls that one sees: those on the floor, and those that wait in dispensers. Both lists are in the
// order in which the balls came, and live: walk copies while balls may be taken. A ball view enters when it
// is switched on and leaves when it is switched off.
class BallLayerController {
public:
    static BallLayerController& Get();

    const std::vector<BallView*>& GetFieldBalls() const { return _balls; }
    const std::vector<BallView*>& GetDispenserBalls() const { return _dispenserBalls; }

    Event<BallView&> OnDressed;  // as the level has it; a season may add its token

    void Register(BallView& ball);
    void Unregister(BallView& ball);
    void RegisterDispenserBall(BallView& ball);
    void UnregisterDispenserBall(BallView& ball);

    // Lets the dragged piece pass over the balls that it takes, and over no others.
    void AssignLayersForDrag(const PieceModel& piece);
    void ResetLayers();

    // Swells the balls that a piece wants, in dispensers, too.
    void HighlightMatchingBalls(std::span<const AbsorbSlot> slots, float factor, float seconds);
    void ResetAllHighlights(float seconds);

    // The first ball on the floor whose anchor lies within half a cell of a piece cell's anchor.
    BallView* FindAbsorbableNear(glm::vec2 cellAnchor, float halfCell, AbsorbSlot slot,
                                 Layer passLayer) const;
    // The nearest one by its visible middle; those under crates don't count.
    BallView* FindNearestFieldBall(glm::vec2 worldPosition, float maxDistance) const;
    // In the world. In a dispenser, too, where balls are smaller.
    static glm::vec2 BallVisualCenter(const BallView& ball);

    // Takes a ball off the board and lets it sink into a cell of `piece`; `onAnimationComplete` runs at the
    // end.
    void AbsorbBall(BallView& ball, SceneObject& piece, glm::vec2 cell,
                    std::function<void()> onAnimationComplete);

    void SetSortingLayerOnAll(SortingLayer layer);

private:
    std::vector<BallView*> _balls;
    std::vector<BallView*> _dispenserBalls;
};
