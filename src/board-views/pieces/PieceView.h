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

// The view of one piece, until the end of its closing animation. Its object is placed at the middle of the
// piece's cells and moved by its PieceMotor2D; everything else follows the model's events.
class PieceView final : public Component {
public:
    struct Settings {
        BoardSkin skin;
        Template segment, horizontalStitch, verticalStitch;
        Ref<SceneObject> body;   // everything visible; lifted during a drag
        Ref<SceneObject> cells;  // child of `body`; measures in cells from the piece's anchor
        Ref<SceneObject> segments, stitches;
        Ref<SpriteRenderer> arrow, arrowRim;
        Ref<PieceLockView> lock;
    };
    explicit PieceView(Settings settings);

    // To be called once.
    void Setup(std::shared_ptr<PieceModel> piece, const BoardContext& board, float movementSpeed);
    // To be called after PieceModel::ShrinkTo1x1, but not during a drag. The remaining cell must not lie
    // under a crate.
    void Rebuild();
    // Hides the cells under closed crates and disables their colliders.
    void ApplyCrateOcclusion(const CellSet& crateCells);

    // Null once the piece has left the board. Id and IsComplete stay valid.
    const std::shared_ptr<PieceModel>& GetModel() const { return _model; }
    int Id() const;
    const BoardSkin& Skin() const { return _settings.skin; }
    bool IsComplete() const;
    PieceMotor2D& Motor() const;

    // A held piece is drawn above all others.
    void SetHeld(bool isHeld);
    // Smooths the picture after the object has jumped by this distance.
    void GlideBy(glm::vec2 jump);
    // For a touched piece that can't be moved now.
    void PlayBlocked();
    // Marks a piece that an aiming booster can hit: it gets a bright rim and is drawn above the dimmed board.
    void SetTargeted(bool isTargeted);

    // The target of flying keys; empty without a closed lock.
    std::optional<glm::vec2> KeyLockPosition() const;
    // The target of flying hammers.
    glm::vec2 CenterOfMassPosition() const;
    // The parent for balls that fall into a segment, so that they stay with it when it leaves the piece.
    SceneObject& SegmentObject(int index) const;
    // The visible middle of a cell, in the world.
    glm::vec2 CellPosition(Cell local) const;

    // Counts the balls in flight: the piece and its full segments only close after the last one has landed.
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
    void ShowArrow(const std::vector<Cell>& cells);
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
    std::vector<Ref<PieceSegmentView>> _segments;      // in the model's order
    std::vector<Ref<PieceSegmentView>> _fullSegments;  // removed from the model, waiting for their last balls
    Ref<SceneObject> _colliders;
    bool _isHeld = false;
    glm::vec2 _seenPlace{0};  // where the held piece was visible in the last frame
    Tween _lifting, _shaking;
    int _pendingBallAnimations = 0;
};
