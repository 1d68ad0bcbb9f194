/*
 * Draws a progress bar as two barbells, a track and a fill on top of it. Draw works out both
 * shapes from the rect and the settings, and DrawPart turns the outline of each into a ribbon
 * between two x positions. A plain bar is the case in which the discs are just as thick as the
 * band, which makes it a capsule. The way progress shortens the fill depends on whether there is
 * an orb.
 */
#include "shelf/graphics/HorizontalCapsuleProgressGraphic.h"

#include "engine/draw/Ribbon.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/UIRect.h"

#include <algorithm>
#include <array>
#include <cmath>

namespace {

constexpr int StepsOfEnd = 24;
constexpr float MinProgress = 0.0001f;

// A band along x with a disc at either end, which may be thicker than the band.
struct Barbell {
    float half;             // of the band's thickness
    // Note that y holds a radius, not a height.
    glm::vec2 left, right;  // x and radius of the discs

    float Begin() const { return left.x - left.y; }
    float End() const { return right.x + right.y; }
    // Visible length of the band between the discs.
    float Between() const {
        // Distance from a disc's centre to where the band meets its rim: for a radius of 5 and a
        // half thickness of 3 it is 4. For a plain rounded end it is 0.
        const auto reach = [this](float radius) {
            return std::sqrt(std::max(radius * radius - half * half, 0.0f));
        };
        return right.x - reach(right.y) - left.x - reach(left.y);
    }

    // Upper outline from left to right, with the outward normal at each point.
    struct Point {
        glm::vec2 place, out;
    };
    std::array<Point, 2 * (StepsOfEnd + 1)> Edge() const {
        std::array<Point, 2 * (StepsOfEnd + 1)> edge;
        const auto onDisc = [](glm::vec2 disc, float angle) -> Point {
            const glm::vec2 out{std::cos(angle), std::sin(angle)};
            return {{disc.x + disc.y * out.x, disc.y * out.y}, out};
        };
        // Angle at which the band leaves a disc.
        const auto meeting = [this](float radius) { return std::asin(std::min(half / radius, 1.0f)); };
        const float straight = glm::radians(180.0f);
        // Fills the array from both ends, so it runs from left to right, and the gap between the
        // two halves is the band. With half = 3 and a radius of 5, the left arc goes from 180
        // degrees over the top down to about 37, and the right one mirrors it. With equal radii,
        // both stop at 90.
        for (int i = 0; i <= StepsOfEnd; ++i) {
            const float share = float(i) / StepsOfEnd;
            edge[std::size_t(i)] = onDisc(left, std::lerp(straight, meeting(left.y), share));
            edge[edge.size() - 1 - std::size_t(i)] =
                onDisc(right, std::lerp(0.0f, straight - meeting(right.y), share));
        }
        return edge;
    }
};

// Draws the part of a barbell between `from` and `to`. The gradient spans the whole barbell.
void DrawPart(DrawList& list, const Paint& paint, const Placement& place, const Barbell& shape, float from,
              float to, const Color& first, const Color& last) {
    const float scale = place.Scale().y;
    const glm::vec2 along = place.axes[0] / std::max(place.Scale().x, 1e-6f);
    const float length = std::max(shape.End() - shape.Begin(), 1e-3f);
    Ribbon ribbon(list, paint);
    const auto add = [&](glm::vec2 at, glm::vec2 out, float opacity) {
        const Color color = Mix(first, last, std::clamp((at.x - shape.Begin()) / length, 0.0f, 1.0f));
        // The ribbon gets a point on the axis and the height there, so the upper outline is
        // enough.
        ribbon.Add(place.At({at.x, 0}), along, at.y * scale, WithAlpha(color, color.a * opacity), out);
    };
    // Antialiases the straight ends like the other edges.
    const float softness = 0.5f / std::max(scale, 1e-6f);
    // Interpolates the height at the cut and adds two points around it, between which the opacity
    // changes from 0 to 1 or back. At a scale of 2 they lie 0.25 to either side, so the ramp is
    // one unit wide once scaled.
    const auto cut = [&](glm::vec2 before, glm::vec2 after, float at, float opacityBefore) {
        const float share = (at - before.x) / std::max(after.x - before.x, 1e-6f);
        const float height = std::lerp(before.y, after.y, std::clamp(share, 0.0f, 1.0f));
        add({at - softness, height}, {0, 1}, opacityBefore);
        add({at + softness, height}, {0, 1}, 1 - opacityBefore);
    };
    const auto edge = shape.Edge();
    for (std::size_t i = 0; i < edge.size(); ++i) {
        // The first point is its own predecessor, so a part that begins at the shape's own end
        // gets no cut there and stays round. The same holds for the last point, as nothing lies
        // beyond End().
        const glm::vec2 at = edge[i].place, before = i > 0 ? edge[i - 1].place : at;
        if (before.x < from && at.x >= from) cut(before, at, from, 0);
        if (before.x <= to && at.x > to) return cut(before, at, to, 1);
        if (at.x >= from) add(at, edge[i].out, 1);
    }
}

}  // namespace

void HorizontalCapsuleProgressGraphic::Draw(DrawList& list, const UIRect& rect, const Paint& paint) const {
    const float half = _settings.thickness / 2, outline = std::max(_settings.outlineWidth, 0.0f);
    const float end = rect.Size().x / 2;
    if (half <= 0) return;
    // Without an orb, the disc is the rounded end of the band.
    const auto radiusOf = [half](float orb) { return std::max(orb, half); };
    const float leftRadius = radiusOf(_settings.leftOrb), rightRadius = radiusOf(_settings.rightOrb);
    // The discs move inwards until their outlines touch the rect's sides. For a width of 200, a
    // thickness of 20, an outline of 2 and no orbs, the centres are at -88 and 88, the track
    // reaches from -100 to 100 and the fill from -98 to 98.
    const float left = -end + leftRadius + outline, right = end - rightRadius - outline;
    const Barbell track{half + outline, {left, leftRadius + outline}, {right, rightRadius + outline}};
    Barbell fill{half, {left, leftRadius}, {right, rightRadius}};
    // Without a visible band the outline would run backwards. The check covers the full fill too,
    // whose band is at least as long as the track's.
    if (track.Between() <= 0) return;

    const Placement place = list.PlacementOf(Object()).Moved(rect.Middle());
    DrawPart(list, paint, place, track, track.Begin(), track.End(), _settings.track, _settings.track);

    const float progress = std::clamp(_settings.progress, 0.0f, 1.0f);
    // Without orbs, even a tiny progress would draw a whole disc.
    if (progress <= MinProgress) return;
    float from = fill.Begin(), to = fill.End();
    // With an orb, the full shape is cut straight: from -98 to 98, a progress of 0.25 ends at -49.
    // The gradient still spans the full shape, so the cut reveals part of it.
    if (_settings.leftOrb > 0 || _settings.rightOrb > 0) {
        const float cut = std::lerp(from, to, _settings.fillsFromRight ? 1 - progress : progress);
        (_settings.fillsFromRight ? from : to) = cut;
    } else {
        // Without orbs, one disc moves instead, so both ends stay round and the gradient is
        // squeezed into the filled part. With centres at -88 and 88, half the progress puts the
        // right one at 0.
        const float length = (right - left) * progress;
        if (_settings.fillsFromRight)
            fill.left.x = right - length;
        else
            fill.right.x = left + length;
        from = fill.Begin();
        to = fill.End();
    }
    DrawPart(list, paint, place, fill, from, to, _settings.fillLeft, _settings.fillRight);
}

void HorizontalCapsuleProgressGraphic::CopyLook(SceneObject& copy) const {
    Settings settings = _settings;
    // The copy is for show and must not take touches. Tint and effects are not part of the
    // settings, so they are copied separately.
    settings.catchesTouches = false;
    auto& bar = copy.Add<HorizontalCapsuleProgressGraphic>(settings);
    bar.SetTint(Tint());
    bar.SetEffects(GetEffects());
}
