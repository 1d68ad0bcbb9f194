#pragma once

#include "board-views/pieces/PieceLook.h"
#include "board-views/themes/BoardSkin.h"
#include "core-play/board/BoardContext.h"
#include "engine/core/Task.h"
#include "engine/core/Tween.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "engine/scene/Template.h"

#include <glm/vec2.hpp>

#include <memory>
#include <optional>
#include <vector>

class AudioManager;
class PieceLockView;
class PieceModel;
class PieceMotor2D;
class PieceSegmentView;
class SpriteRenderer;

// One piece on the board, from its first picture to its end. Its object stands at the middle of the piece's
// cells and is moved by the motor beside it; the view follows the model by itself.
class PieceView final : public Component {
public:
    struct Settings {
        BoardSkin skin;
        Template segment, horizontalStitch, verticalStitch;
        Ref<SceneObject> body;   // all that is seen; lifted in the hand
        Ref<SceneObject> cells;  // below it; counts in cells from the piece's anchor
        Ref<SceneObject> segments, stitches;
        Ref<SpriteRenderer> arrow, arrowRim;
        Ref<PieceLockView> lock;
    };
    explicit PieceView(Settings settings);

    // To be called once.
    void Setup(std::shared_ptr<PieceModel> piece, const BoardContext& board, float movementSpeed);
    // After the model has been given another shape, with a cell that one sees. Not in the middle of a drag.
    void Rebuild();
    // What lies under closed crates isn't seen and can't be touched.
    void ApplyCrateOcclusion(const CellSet& crateCells);

    // Empty once the piece has left the board; its id and whether it is complete can still be asked.
    const std::shared_ptr<PieceModel>& GetModel() const { return _model; }
    int Id() const;
    const BoardSkin& Skin() const { return _settings.skin; }
    bool IsComplete() const;
    PieceMotor2D& Motor() const;

    // In the hand it lies over everything else on the board.
    void SetHeld(bool isHeld);
    // Its object has just jumped this far; one sees it glide there.
    void GlideBy(glm::vec2 jump);
    // It was touched but can't be moved now.
    void PlayBlocked();
    // Somebody aims, and it can be hit: it lies above what dims the board, with a bright rim.
    void SetTargeted(bool isTargeted);

    // Where keys fly to; nothing without a closed lock.
    std::optional<glm::vec2> KeyLockPosition() const;
    // Where hammers fly to.
    glm::vec2 CenterOfMassPosition() const;
    // What falls into a segment stays with it when it leaves the piece.
    SceneObject& SegmentObject(int index) const;
    // The middle of a cell as one sees it.
    glm::vec2 CellPosition(Cell local) const;

    // Balls on their way into the piece: it closes, and full segments leave, when the last has landed.
    void IncrementPendingBallAnimation() { ++_pendingBallAnimations; }
    void DecrementPendingBallAnimation();
    bool HasPendingBallAnimations() const { return _pendingBallAnimations > 0; }

    void Inject(Resolver& services) override;
    void OnLateUpdate() override;

private:
    const PieceModel& KnownModel() const { return _model ? *_model : *_closingModel; }
    void Follow(PieceModel& piece);
    void PlayHit(PieceLook::Cover cover);
    void PlayReveal(PieceLook::Cover broken);

    void BuildSegments();
    void ShowShape();
    void ShowStitches();
    void Show();
    void ShowArrow();
    void Settle(float seconds);
    std::vector<Cell> VisibleOf(const std::vector<Cell>& locals) const;
    std::vector<glm::vec2> CellPositions() const;

    void HandleSegmentRemoved(int index);
    void HandleRemoved();
    void CloseWhatIsFull();
    Task<> Close();

    Settings _settings;
    AudioManager* _audio = nullptr;
    std::shared_ptr<PieceModel> _model, _closingModel;
    float _cellSize = 1;
    CellSet _crateCells, _coveredLocals;
    std::vector<Ref<PieceSegmentView>> _segments;      // as in the model
    std::vector<Ref<PieceSegmentView>> _fullSegments;  // have left it and wait for their last balls
    Ref<SceneObject> _colliders;
    bool _isHeld = false;
    glm::vec2 _seenPlace{0};  // of the held piece in the last frame
    Tween _lifting, _shaking;
    int _pendingBallAnimations = 0;
};
