#pragma once

#include "board-views/tiles/RuleTile.h"
#include "core-play/model/Cell.h"
#include "engine/draw/Renderer.h"
#include "engine/physics/Collider.h"

#include <optional>
#include <span>
#include <vector>

// Draws one layer of a shape of merged cells. Cell (x, y) has its upper left corner at (x, y) from the
// object's position.
class RuleTileRenderer final : public Renderer {
public:
    struct Settings {
        RuleTile tile;
        std::vector<Cell> cells;
        Color tint = White;
        std::optional<Color> lowerTint;  // of the lower quarters, if different
        Blend blend = Blend::Normal;
        SortingLayer layer = SortingLayer::Default;
        int order = 0;
    };
    explicit RuleTileRenderer(Settings settings);

    void SetCells(std::span<const Cell> cells);
    void SetTints(Color upper, Color lower);
    // Clips everything to this box, relative to the object's position.
    void SetVisibleArea(std::optional<Box> area);

    void Draw(DrawList& list) const override;
    void CopyLook(SceneObject& copy) const override;

private:
    struct Quarter {
        TileVariant variant;
        Cell corner;  // the cell's corner on which the sprite is centred
        bool isRight, isLower;
    };

    void AddQuarters(std::span<const Cell> cells);
    void DrawQuarter(DrawList& list, const Quarter& quarter) const;

    RuleTile _tile;
    std::vector<Quarter> _quarters;  // sorted by variant
    std::optional<Color> _lowerTint;
    Blend _blend;
    std::optional<Box> _visibleArea;
};
