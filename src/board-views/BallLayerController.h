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

// Lists all balls on the floor and in dispensers, in the order in which they came. Ball views are listed
// while they are enabled, so iterate over copies while balls may be taken.
class BallLayerController {
public:
    static BallLayerController& Get();

    const std::vector<BallView*>& GetFieldBalls() const { return _balls; }
    const std::vector<BallView*>& GetDispenserBalls() const { return _dispenserBalls; }

    Event<BallView&> OnDressed;  // after BallView::Show; a season may add its token

    void Register(BallView& ball);
    void Unregister(BallView& ball);
    void RegisterDispenserBall(BallView& ball);
    void UnregisterDispenserBall(BallView& ball);

    // Lets the dragged piece pass over the balls that it takes, and over no others.
    void AssignLayersForDrag(const PieceModel& piece);
    void ResetLayers();

    // Enlarges the balls that a piece takes, also those in dispensers.
    void HighlightMatchingBalls(std::span<const AbsorbSlot> slots, float factor, float seconds);
    void ResetAllHighlights(float seconds);

    // The first matching ball on the floor whose anchor lies within half a cell of a piece cell's anchor.
    BallView* FindAbsorbableNear(glm::vec2 cellAnchor, float halfCell, AbsorbSlot slot,
                                 Layer passLayer) const;
    // The ball on the floor whose visible middle is nearest, except those under crates.
    BallView* FindNearestFieldBall(glm::vec2 worldPosition, float maxDistance) const;
    // In the world; also correct for the smaller balls in dispensers.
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
