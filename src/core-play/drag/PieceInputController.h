#pragma once

#include "core-play/model/LevelData.h"
#include "engine/core/Event.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "framework/config/IConfigProvider.h"
#include "framework/records/Record.h"

#include <glm/vec2.hpp>

#include <memory>
#include <string>

class AudioManager;
class BoardInput;
class HapticsEffectPlayer;
class LevelSpawner;
class PieceAbsorption;
class PieceView;

// The tolerance for touches that miss a piece; the remote value "piece_input_config".
struct PieceInputConfig {
    std::string experiment = "default";
    bool advancedMovementEnabled = false;
    float dragMultiplier = 0;         // the gain of a drag that starts at the edge of the range
    float dragDistanceThreshold = 0;  // the range, in cells

    RECORD(PieceInputConfig, (experiment), (advancedMovementEnabled, "advanced_movement_enabled"),
           (dragMultiplier, "drag_multiplier"), (dragDistanceThreshold, "drag_distance_threshold"))
};

// Drags its piece with the finger: the piece follows, takes the balls that it passes and shows where it would
// land. Every piece has one; at most one of them drags at a time.
class PieceInputController final : public Component {
public:
    PieceInputController();
    ~PieceInputController() override;

    // Both are raised exactly once per drag, even when its first or last ball fills the piece.
    Event<PieceView&> OnDragBegan;
    Event<PieceView&> OnDragEnded;

    // To be called once, when the piece's view is set up.
    void Initialize(LevelSpawner& board);

    void CancelActiveDragIfAny();

    bool IsDragging() const { return _drag != nullptr; }
    // The anchor cell that the dragged piece is nearest to.
    Cell CurrentCell() const;

    void Inject(Resolver& services) override;
    void OnPhysicsStep(float seconds) override;
    void OnDestroy() override;

private:
    struct Grab {
        PieceView* piece = nullptr;
        float distance = 0;  // from the finger
    };
    struct Drag;

    void TryBeginDrag(float seconds);
    bool CanBeDragged(const PieceView& view) const;
    Grab FindPieceAt(glm::vec2 place) const;
    float GainFor(float distance) const;

    void BeginDrag(int finger, glm::vec2 place, float gain);
    void PickUp(glm::vec2 finger, float gain);
    void FollowFinger(float seconds);
    void MoveAfter(glm::vec2 finger, float seconds);
    void MoveTo(Cell cell);
    void Absorb();
    void HandlePieceChanged();
    void EndDragIfPieceLeft();
    void EndDrag();
    void LayDown();

    IConfigProvider<PieceInputConfig>* _config = nullptr;
    AudioManager* _audio = nullptr;
    HapticsEffectPlayer* _haptics = nullptr;
    BoardInput* _input = nullptr;
    Ref<LevelSpawner> _board;
    Ref<PieceView> _view;
    std::unique_ptr<PieceAbsorption> _absorption;
    std::unique_ptr<Drag> _drag;
};
