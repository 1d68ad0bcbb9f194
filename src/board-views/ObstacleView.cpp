/*
 * Builds the still parts of the board from the set of playable cells: colliders for the cells
 * outside it, and sprite layers for frame and walls. EnforceRules gathers the wall cells, gives
 * them colliders and measures the floor, which then sizes the frame and clips the walls. It also
 * sets the shadow colour shared through ColorUtilities, so views that call ShadowOf have to be
 * built later.
 */
#include "board-views/ObstacleView.h"

#include "board-views/BoardOrder.h"
#include "board-views/ColorUtilities.h"
#include "board-views/tiles/RuleTileRenderer.h"
#include "core-play/board/BoardContext.h"
#include "core-play/board/LayerConfig.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/physics/Collider.h"
#include "engine/scene/SceneObject.h"

#include <glm/common.hpp>

namespace {

// All lengths in cells.
constexpr float FrameWidth = 0.32f;
constexpr float FrameSide = 0.11f, FrameShadowDrop = 0.24f, FrameShadowWidth = 0.16f;
constexpr float WallSide = 1.0f / 16, WallShadowDrop = 0.1f;
constexpr float FrameShadowOpacity = 0.4f, WallShadowOpacity = 0.3f;
// Walls overlap the frame this far: enough to merge with it, too little to show at its rounded corners.
constexpr float WallsInFrame = 0.15f;

// The enumerators count up from the base, so they stand in drawing order, from back to front.
enum FrameOrder { FrameShadow = BoardOrder::Frame, FrameLowerSide, FrameFace, FloorGaps };
enum WallOrder { WallShadow = BoardOrder::Walls, WallLowerSide, WallFace, WallBorder };

// The smallest box around the floor. The anchor of a cell is its upper left corner.
Box FloorBounds(const CellSet& playable) {
    // Needs at least one cell; EnforceRules returns before this if there is none.
    Cell lowest = *playable.begin(), highest = lowest;
    for (const Cell cell : playable) {
        lowest = glm::min(lowest, cell);
        highest = glm::max(highest, cell);
    }
    // Cells from (0, 0) to (5, 7) give the corners (0, -1) and (6, 7), thus the centre (3, 3) and
    // the half size (3, 4).
    const glm::vec2 from = glm::vec2(lowest) - glm::vec2(0, 1), to = glm::vec2(highest) + glm::vec2(1, 0);
    return {(from + to) / 2.0f, (to - from) / 2.0f};
}

}  // namespace

void ObstacleView::EnforceRules(const CellSet& playable, int width, int height) {
    ColorUtilities::SetShadow(_skin.shadow);
    std::vector<Cell> walls;
    // Runs one cell past each side to close the board with a ring: a fully playable 6 by 8 grid
    // gets 80 - 48 = 32 walls.
    for (int y = -1; y <= height; ++y)
        for (int x = -1; x <= width; ++x)
            if (!playable.contains({x, y})) walls.emplace_back(x, y);

    Object().SetLayer(LayerConfig::Obstacle);
    for (const Cell wall : walls) Object().Add<BoxCollider>({.centre = glm::vec2(wall) + MiddleOfCell});
    if (playable.empty()) return;
    const Box floor = FloorBounds(playable);
    AddFrame(floor);
    AddWalls(walls, floor);
}

void ObstacleView::AddFrame(const Box& floor) {
    // The floor covers the middle of the frame.
    const auto add = [&](const char* sprite, Color tint, int order, float margin, float drop,
                         SpriteFill fill = SpriteFill::Framed) {
        SceneObject& part = Object().AddChild(sprite);
        part.SetPosition(floor.centre - glm::vec2(0, drop));
        part.Add<SpriteRenderer>({.sprite = _skin.Find(sprite),
                                  .tint = tint,
                                  .size = 2.0f * (floor.half + margin),
                                  .fill = fill,
                                  .order = order});
    };
    add("board/frame_shadow", WithAlpha(_skin.shadow, FrameShadowOpacity), FrameShadow,
        FrameWidth + FrameShadowWidth, FrameShadowDrop);
    // The same picture twice: the lower one, 0.11 further down, shows below the face as its side.
    add("board/frame", _skin.wallSide, FrameLowerSide, FrameWidth, FrameSide);
    add("board/frame", _skin.wall, FrameFace, FrameWidth, 0);
    add("board/floor", _skin.floorGap, FloorGaps, 0, 0, SpriteFill::Stretched);
}

void ObstacleView::AddWalls(const std::vector<Cell>& walls, const Box& floor) {
    const auto add = [&](RuleTile tile, Color tint, int order, float drop) {
        SceneObject& part = Object().AddChild("Walls");
        part.SetPosition(glm::vec2(0, -drop));
        auto& layer = part.Add<RuleTileRenderer>(
            {.tile = std::move(tile), .cells = walls, .tint = tint, .order = order});
        // The area moves with the part, so it is raised by `drop` to stay over the floor. It cuts
        // the drawn outer ring down to 0.15 cells, while the colliders there stay as they are.
        layer.SetVisibleArea(Box{floor.centre + glm::vec2(0, drop), floor.half + WallsInFrame});
    };
    add(RuleTile::Solid("board/wall_shadow", _skin), WithAlpha(_skin.shadow, WallShadowOpacity), WallShadow,
        WallShadowDrop);
    add(RuleTile::Solid("board/wall", _skin), _skin.wallSide, WallLowerSide, WallSide);
    add(RuleTile::Solid("board/wall", _skin), _skin.wall, WallFace, 0);
    add(RuleTile::Edge("board/wall_border", _skin), White, WallBorder, 0);
}
