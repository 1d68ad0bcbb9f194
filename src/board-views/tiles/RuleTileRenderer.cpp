/*
 * Draws a shape made of cells, such as a wall, from four mirrored quarter sprites per cell.
 * AddQuarters does the work once, whenever the cells are set: it picks each quarter's variant from
 * the neighbours and sorts the list for drawing. Draw then only walks through that list, choosing
 * the upper or lower tint and cutting off what lies outside the visible area.
 */
#include "board-views/tiles/RuleTileRenderer.h"

#include "engine/draw/DrawList.h"
#include "engine/draw/SpriteShape.h"
#include "engine/scene/SceneObject.h"

#include <glm/common.hpp>

#include <algorithm>
#include <utility>

RuleTileRenderer::RuleTileRenderer(Settings settings)
    : Renderer({settings.layer, settings.order}, settings.tint),
      _tile(std::move(settings.tile)),
      _lowerTint(settings.lowerTint),
      _blend(settings.blend) {
    // Reads `_tile` to leave out empty variants, so the tile must already be in place.
    AddQuarters(settings.cells);
}

void RuleTileRenderer::SetCells(std::span<const Cell> cells) {
    _quarters.clear();
    AddQuarters(cells);
    Changed();
}

void RuleTileRenderer::SetTints(Color upper, Color lower) {
    SetTint(upper);
    // From now on the lower quarters have their own tint, and a later SetTint alone changes only
    // the upper ones.
    _lowerTint = lower;
    Changed();
}

void RuleTileRenderer::SetVisibleArea(std::optional<Box> area) {
    // Without an area the whole shape is drawn.
    _visibleArea = area;
    Changed();
}

void RuleTileRenderer::AddQuarters(std::span<const Cell> cells) {
    const CellSet shape(cells.begin(), cells.end());
    for (const Cell cell : cells)
        for (const bool isLower : {false, true})
            for (const bool isRight : {false, true}) {
                const Cell above(0, isLower ? -1 : 1), beside(isRight ? 1 : -1, 0);
                const TileVariant variant =
                    ChooseTileVariant(shape.contains(cell + above), shape.contains(cell + beside),
                                      shape.contains(cell + above + beside));
                // A quarter is placed at its own corner of the cell. Cell (2, 3) has its upper
                // left corner at (2, 3), the upper right at (3, 3), the lower left at (2, 2) and
                // the lower right at (3, 2).
                if (_tile.SpriteFor(variant))
                    _quarters.push_back({variant, cell + Cell(isRight, -int(isLower)), isRight, isLower});
            }
    // Groups the quarters by variant across all cells, so that no cell's fill can cover a
    // neighbour's inner corner.
    std::ranges::stable_sort(_quarters, {}, &Quarter::variant);
}

void RuleTileRenderer::Draw(DrawList& list) const {
    const Paint upper = GetPaint(_blend);
    Paint lower = upper;
    if (_lowerTint) lower.tint = *_lowerTint;
    for (const Quarter& quarter : _quarters) {
        list.SetPaint(quarter.isLower ? lower : upper);
        DrawQuarter(list, quarter);
    }
}

void RuleTileRenderer::DrawQuarter(DrawList& list, const Quarter& quarter) const {
    const glm::vec2 middle(quarter.corner);
    const Sprite& sprite = _tile.SpriteFor(quarter.variant);
    SpriteShape shape{.sprite = sprite,
                      .size = sprite.Size() / ArtUnitsPerWorldUnit,
                      .flipX = quarter.isRight,
                      .flipY = quarter.isLower};
    if (_visibleArea) {
        // As fractions of the placed sprite; mirroring then converts them to the original.
        const glm::vec2 upperLeft = middle + glm::vec2(-0.5f, 0.5f) * shape.size;
        // Fractions run from the upper left downwards, hence the flipped y. With a sprite of size
        // 1 around (0, 0) and an area from x = 0 to 0.5 over its full height, x runs from 0.5 to
        // 1. For a right quarter the mirroring below turns this into 0 to 0.5.
        const glm::vec2 from = (_visibleArea->centre + glm::vec2(-1, 1) * _visibleArea->half - upperLeft) /
                               shape.size * glm::vec2(1, -1);
        const glm::vec2 to = from + 2.0f * _visibleArea->half / shape.size;
        glm::vec4 visible = glm::clamp(glm::vec4(from, to), 0.0f, 1.0f);
        // After clamping, a sprite wholly outside the area has no width or height left.
        if (visible.x >= visible.z || visible.y >= visible.w) return;
        if (shape.flipX) visible = {1 - visible.z, visible.y, 1 - visible.x, visible.w};
        if (shape.flipY) visible = {visible.x, 1 - visible.w, visible.z, 1 - visible.y};
        shape.visible = visible;
    }
    shape.Draw(list, list.PlacementOf(Object()).Moved(middle));
}

void RuleTileRenderer::CopyLook(SceneObject& copy) const {
    auto& look = copy.Add<RuleTileRenderer>({.tile = _tile, .lowerTint = _lowerTint, .blend = _blend});
    CopyLookTo(look);
    // The cells themselves aren't kept, so the copy takes over the finished quarters.
    look._quarters = _quarters;
    look._visibleArea = _visibleArea;
}
