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

// One coloured part of a piece: its body, its cover and its count. Its object is placed at the middle of its
// cells, in a parent that measures in cells from the piece's anchor.
class PieceSegmentView final : public Component {
public:
    struct Settings {
        BoardSkin skin;
        Ref<SceneObject> cells;                      // everything drawn, again relative to the piece's anchor
        Ref<RuleTileRenderer> shadow, rimSide, rim;  // the rim shows held and targeted pieces
        // These are drawn into one picture, so that everything on the body is clipped at its edge.
        Ref<SubtreePicture> picture;
        Ref<RuleTileRenderer> side, face, facets, edge, light, innerLayer, innerLayerEdge;
        Ref<SpriteRenderer> sheen;
        Ref<SceneObject> marks;
        Ref<SceneObject> glitter;  // of the cover
        Ref<SegmentRemainingLabel> count;
        Ref<SceneObject> swallowedBalls;  // another picture
    };
    explicit PieceSegmentView(Settings settings) : _settings(std::move(settings)) {}

    // To be called again whenever the look or the cells change. Without cells the segment is hidden.
    void Show(PieceLook look, std::vector<Cell> cells);
    void SetHeld(bool isHeld, float seconds);
    void SetRimShown(bool isShown);
    // Pulses the count after a ball or a hit on the cover.
    void PlayCounted();
    // Flashes the segment whose cover has just broken.
    void PlayReveal();

    // In the world.
    glm::vec2 Middle() const;

    // Swallowed balls fall through this object, which measures in cells from the piece's anchor. It lies in
    // front of the count, which would hide them.
    SceneObject& Glass() const;
    // How many cells there are from a place in the world down to the lower rim, its own cell included.
    int DepthBelow(glm::vec2 place) const;

    // Plays the closing animation, then destroys the object. The burst belongs to the object's parent.
    Task<> PlayClosingEffect();

private:
    void ShowBody(const PieceLook& look);
    void ShowMarks(const PieceLook& look);
    void ShowGlitter();
    SpriteRenderer& AddMark(Cell cell, Sprite sprite, int order, float size = 1);

    Settings _settings;
    std::vector<Cell> _cells;
    PieceLook _look;
    Tween _shadowTween, _flashTween;
};
