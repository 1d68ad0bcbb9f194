/*
 * Turns a sprite into textured quads. Stretched sprites become a single quad, trimmed to the
 * filled part of the art; the other fills cut each axis into segments and draw a quad for every
 * pair of them. Both ways work in a shape space from 0 to 1 with y pointing down, and a local
 * function `at` takes it to the placement, flips included. Soft edges are added last, as thin
 * strips around the quads, and only if the shape is tilted.
 */
#include "engine/draw/SpriteShape.h"

#include <algorithm>
#include <array>
#include <cmath>

namespace {

// A segment along one axis: its range in the shape and in the art, both from 0 to 1.
struct Stretch {
    float from, to;
    float artFrom, artTo;
    bool isMiddle = false;  // between the borders
};

// The most segments along an axis, borders included; further ones are dropped.
constexpr std::size_t MaxStretches = 66;

// The visible segments of one axis.
struct Stretches {
    float visibleFrom, visibleTo;
    std::array<Stretch, MaxStretches> all;
    std::size_t count = 0;

    // Clips a segment to the visible range and its art in proportion: 0 to 0.5 showing art 0 to
    // 0.25, visible from 0.2, becomes 0.2 to 0.5 with art from 0.1. Empty segments, such as
    // borders of width 0, return before the division by their length.
    void Add(const Stretch& whole) {
        const float from = std::max(whole.from, visibleFrom), to = std::min(whole.to, visibleTo);
        if (to <= from || count == MaxStretches) return;
        const auto art = [&](float at) {
            return whole.artFrom +
                   (whole.artTo - whole.artFrom) * (at - whole.from) / (whole.to - whole.from);
        };
        all[count++] = {from, to, art(from), art(to), whole.isMiddle};
    }
    // Extends the outermost segments and continues their art.
    void Widen(float beyond) {
        if (count == 0 || beyond <= 0) return;
        Stretch &first = all[0], &last = all[count - 1];
        const auto art = [beyond](const Stretch& of) {
            return beyond * (of.artTo - of.artFrom) / (of.to - of.from);
        };
        // Both are computed before anything is changed, because with a count of 1 `first` and
        // `last` are the same segment.
        const float artBefore = art(first), artAfter = art(last);
        first.from -= beyond;
        first.artFrom -= artBefore;
        last.to += beyond;
        last.artTo += artAfter;
    }
    const Stretch* begin() const { return all.data(); }
    const Stretch* end() const { return all.data() + count; }
};

// `first` and `last` are the border widths. All lengths are in the units of the shape.
Stretches Cut(float length, float artLength, float first, float last, bool isTiled, float visibleFrom,
              float visibleTo) {
    Stretches cuts{.visibleFrom = visibleFrom, .visibleTo = visibleTo, .all = {}};
    // Shares of the shape and of the art differ: a border of 0.5 is 0.125 of a length of 4, but
    // 0.25 of an art length of 2.
    const float from = first / length, to = 1 - last / length;
    const float artFrom = first / artLength, artTo = 1 - last / artLength;
    cuts.Add({0, from, 0, artFrom});
    // Without a middle in the art a tile would have length 0, so that case goes to the single
    // segment below.
    if (isTiled && to > from && artTo > artFrom) {
        // Tiles are laid out from the middle; the outermost are cut off.
        const float tile = (artLength - first - last) / length, middle = (from + to) / 2;
        // Tiles on each side of the central one. With length 4, art length 2 and borders of 0.5, a
        // tile is 0.25 and the middle runs from 0.125 to 0.875, which gives 1 and so three tiles.
        // The small subtraction keeps a rounding error from adding a sliver at both ends.
        const int before = int(std::ceil((middle - tile / 2 - from) / tile - 1e-3f));
        for (int i = -before; i <= before; ++i) {
            const float start = middle + (float(i) - 0.5f) * tile, end = start + tile;
            const float visible = std::max(start, from), visibleEnd = std::min(end, to);
            const auto art = [&](float at) { return artFrom + (artTo - artFrom) * (at - start) / tile; };
            cuts.Add({visible, visibleEnd, art(visible), art(visibleEnd), true});
        }
    } else {
        cuts.Add({from, to, artFrom, artTo, true});
    }
    // Added last, so that the segments are in ascending order and Widen() finds the outermost ones
    // at the ends of the array.
    cuts.Add({to, 1, artTo, 1});
    return cuts;
}

// Antialiases the edges of a rotated shape by extending them by one pixel that fades out. Only needed where
// the art reaches an edge; elsewhere it ends in transparent pixels.
class SoftEdges {
public:
    // The corners are top left, top right, bottom right and bottom left after placement, so the
    // directions already contain rotation and flips. `area` is kept by reference and must outlive
    // this object.
    SoftEdges(DrawList& list, const TextureArea& area, const std::array<glm::vec2, 4>& corners)
        : _list(list),
          _area(area),
          _right(glm::normalize(corners[1] - corners[0]) / list.PixelsPerUnit()),
          _up(glm::normalize(corners[0] - corners[3]) / list.PixelsPerUnit()) {}

    // `_up` times the pixels per unit has length 1. Turned by 30 degrees its smaller component is
    // 0.5, so the shape is tilted; at 0 or 90 degrees it is about 0 and the edges run along the
    // pixels.
    bool IsTilted() const {
        return std::min(std::abs(_up.x), std::abs(_up.y)) * _list.PixelsPerUnit() > 1e-3f;
    }
    // `part` is a range of the shape and `art` its counterpart in the art: left, top, right, bottom.
    template <class At>
    void Add(const At& at, glm::vec4 part, glm::vec4 art) const {
        // Only parts that reach the outline of the shape get a strip, so there are none between
        // neighbouring segments. A margin moves edges beyond 0 and 1, hence the inequalities.
        if (part.x <= 0) Add(at, {part.x, part.y}, {part.x, part.w}, {art.x, art.y}, {art.x, art.w}, -_right);
        if (part.y <= 0) Add(at, {part.x, part.y}, {part.z, part.y}, {art.x, art.y}, {art.z, art.y}, _up);
        if (part.z >= 1) Add(at, {part.z, part.y}, {part.z, part.w}, {art.z, art.y}, {art.z, art.w}, _right);
        if (part.w >= 1) Add(at, {part.x, part.w}, {part.z, part.w}, {art.x, art.w}, {art.z, art.w}, -_up);
    }

private:
    template <class At>
    void Add(const At& at, glm::vec2 from, glm::vec2 to, glm::vec2 artFrom, glm::vec2 artTo,
             glm::vec2 outwards) const {
        const glm::vec2 begin = at(from.x, from.y), end = at(to.x, to.y);
        const Color clear = WithAlpha(White, 0);
        _list.BeginShape(*_area.texture);
        _list.AddPoint({begin, _area.At(artFrom)});
        _list.AddPoint({end, _area.At(artTo)});
        // The outer vertices repeat the art coordinates of the inner ones, so the colour at the
        // edge is carried outwards while it fades.
        _list.AddPoint({end + outwards, _area.At(artTo), clear});
        _list.AddPoint({begin + outwards, _area.At(artFrom), clear});
        _list.AddTriangle(0, 1, 2);
        _list.AddTriangle(0, 2, 3);
    }

    DrawList& _list;
    const TextureArea& _area;
    glm::vec2 _right, _up;  // one pixel long
};

}  // namespace

void SpriteShape::Draw(DrawList& list, const Placement& placement) const {
    if (!sprite || size.x <= 0 || size.y <= 0) return;
    if (fill != SpriteFill::Stretched) return DrawGrid(list, placement);

    const glm::vec2 cellBegin(cell), cellEnd(cell.z, cell.w);
    // The lower limit keeps an empty cell from causing a division by zero.
    const glm::vec2 artSide = sprite.Size() * glm::max(cellEnd - cellBegin, glm::vec2(1e-3f));
    // `grown` is shape units per art unit and `scale` is pixels per art unit: art 256 wide at size
    // 2 has grown by 1/128, which at 100 pixels per unit and an unscaled placement is about 0.78.
    const glm::vec2 grown = size / artSide, scale = placement.Scale() * grown * list.PixelsPerUnit();
    TextureArea area = ArtAtlas::Get().AreaFor(sprite, std::max(scale.x, scale.y),
                                               std::max(grown.x, grown.y) * list.GrownScale());
    if (cellBegin != glm::vec2(0) || cellEnd != glm::vec2(1))
        area = {area.texture, area.At(cellBegin), area.At(cellEnd)};
    // A negative side mirrors the positions but not the art coordinates, so with flipX the left of
    // `visible` ends up on the right.
    const glm::vec2 side{flipX ? -size.x : size.x, flipY ? -size.y : size.y};
    const auto at = [&](float x, float y) {
        return placement.At({(x - 0.5f) * side.x, (0.5f - y) * side.y});
    };
    // Transparent margins are often large, so they are skipped.
    const glm::vec2 beyond = margin / size;
    // The margin is added after trimming: with art filled from 0.2 and a margin of 0.1 of the
    // width, the quad begins at 0.1.
    const float left = std::max(visible.x, area.filled.x) - beyond.x;
    const float top = std::max(visible.y, area.filled.y) - beyond.y;
    const float right = std::min(visible.z, area.filled.z) + beyond.x;
    const float bottom = std::min(visible.w, area.filled.w) + beyond.y;
    if (right <= left || bottom <= top) return;
    list.AddQuad({area.texture, area.At({left, top}), area.At({right, bottom})},
                 {at(left, top), at(right, top), at(right, bottom), at(left, bottom)});
    if (!isSoft) return;
    const SoftEdges edges(list, area, {at(0, 0), at(1, 0), at(1, 1), at(0, 1)});
    // Shape and art ranges are the same here, because a stretched sprite covers its area exactly.
    if (edges.IsTilted()) edges.Add(at, {left, top, right, bottom}, {left, top, right, bottom});
}

void SpriteShape::DrawGrid(DrawList& list, const Placement& placement) const {
    // Borders that don't fit shrink in proportion.
    const glm::vec4 border = sprite.Border() * artSize;
    // Borders of 40 and 40 in a width of 60 give 0.75, so each becomes 30. The smaller factor
    // serves both axes, which keeps corners in proportion, and the tiny limits cover sprites
    // without borders.
    const float shrink = std::min(
        {1.0f, size.x / std::max(border.x + border.z, 1e-6f), size.y / std::max(border.y + border.w, 1e-6f)});
    // Shrunk along with the borders, so that they still cover the same share of the art.
    const glm::vec2 artLength = sprite.Size() * artSize * shrink;
    const glm::vec4 kept = border * shrink;
    const bool isTiled = fill == SpriteFill::Tiled;
    Stretches across = Cut(size.x, artLength.x, kept.x, kept.z, isTiled, visible.x, visible.z);
    Stretches down = Cut(size.y, artLength.y, kept.y, kept.w, isTiled, visible.y, visible.w);
    // Has to follow Cut(), which would clip the margin away again at the visible range.
    across.Widen(margin / size.x);
    down.Widen(margin / size.y);

    const glm::vec2 scale = placement.Scale() * artSize * shrink * list.PixelsPerUnit();
    const TextureArea area =
        ArtAtlas::Get().AreaFor(sprite, std::max(scale.x, scale.y), artSize * shrink * list.GrownScale());
    const auto at = [&](float x, float y) {
        const glm::vec2 place{(x - 0.5f) * size.x, (0.5f - y) * size.y};
        return placement.At({flipX ? -place.x : place.x, flipY ? -place.y : place.y});
    };
    for (const Stretch& y : down)
        for (const Stretch& x : across) {
            // Segments that are in the middle along just one axis belong to the frame and stay.
            if (fill == SpriteFill::Framed && x.isMiddle && y.isMiddle) continue;
            list.AddQuad({area.texture, area.At({x.artFrom, y.artFrom}), area.At({x.artTo, y.artTo})},
                         {at(x.from, y.from), at(x.to, y.from), at(x.to, y.to), at(x.from, y.to)});
        }
    if (!isSoft) return;
    const SoftEdges edges(list, area, {at(0, 0), at(1, 0), at(1, 1), at(0, 1)});
    if (!edges.IsTilted()) return;
    for (const Stretch& y : down)
        for (const Stretch& x : across)
            edges.Add(at, {x.from, y.from, x.to, y.to}, {x.artFrom, y.artFrom, x.artTo, y.artTo});
}
