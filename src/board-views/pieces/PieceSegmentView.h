#pragma once

#include "board-views/pieces/PieceLook.h"
#include "board-views/themes/BoardSkin.h"
#include "core-play/model/Cell.h"
#include "engine/core/Task.h"
#include "engine/core/Tween.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"

#include <glm/vec2.hpp>

#include <vector>

class RuleTileRenderer;
class SegmentRemainingLabel;
class SpriteRenderer;
class SubtreePicture;

// One coloured part of a piece: its body, what covers it, and its count. Its object stands in the middle of
// its cells, below one that counts in cells from the piece's anchor.
class PieceSegmentView final : public Component {
public:
    struct Settings {
        BoardSkin skin;
        Ref<SceneObject> cells;  // all that is drawn; counts from the piece's anchor again
        Ref<RuleTileRenderer> shadow, rimSide, rim;  // the rim is shown in the hand
        // These are drawn into one picture: what lies on the body ends at its edge.
        Ref<SubtreePicture> picture;
        Ref<RuleTileRenderer> side, face, facets, edge, light, innerLayer, innerLayerEdge;
        Ref<SpriteRenderer> sheen;
        Ref<SceneObject> marks;
        Ref<SegmentRemainingLabel> count;
    };
    explicit PieceSegmentView(Settings settings) : _settings(std::move(settings)) {}

    // To be called again whenever one of the two has changed. Without cells nothing is seen.
    void Show(PieceLook look, std::vector<Cell> cells);
    // Balls are on a long way to it: until the last has landed, it wants what it wanted before.
    void AwaitBall() { ++_awaitedBalls; }
    void ReceiveBall();
    void SetHeld(bool isHeld, float seconds);
    void SetRimShown(bool isShown);
    // A ball has sunk in, or a blow has hit its cover.
    void PlayCounted();
    // Its cover has just broken: it shines out.
    void PlayReveal();

    // In the world.
    glm::vec2 Middle() const;

    // A sheen crosses it, it collapses and bursts; then its object is gone. The burst lies on the object's
    // parent.
    Task<> PlayClosingEffect();

private:
    void ShowBody(const PieceLook& look);
    void ShowMarks(const PieceLook& look);
    SpriteRenderer& AddMark(Cell cell, Sprite sprite, int order, float size = 1);

    Settings _settings;
    std::vector<Cell> _cells;
    PieceLook _look, _lookOnceFed;
    int _awaitedBalls = 0;
    Tween _shadowTween, _flashTween;
};
