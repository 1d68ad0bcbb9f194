/*
 * Builds the road as a mesh whose rows are evenly spaced on screen and take their width from the
 * perspective. Show() stores the stretch, and Draw() clips it to the rectangle and turns it into
 * points. The fades depend only on the height within the rectangle, so a stretch that ends halfway
 * up ends without one.
 */
#include "events/saga/SagaMapTrack.h"

#include "engine/scene/SceneObject.h"
#include "engine/ui/UIRect.h"

#include <algorithm>
#include <cmath>

// A length of zero or less means no fade, which also avoids dividing by zero.
static float FadeOver(float way, float length) {
    return length > 0 ? std::clamp(way / length, 0.0f, 1.0f) : 1;
}

void SagaMapTrack::Draw(DrawList& list, const UIRect& rect, const Paint& paint) const {
    const auto heightOf = [&](float distance) {
        return _stretch.origin + _stretch.perspective.OffsetAt(distance);
    };
    const float height = rect.Size().y;
    const float from = std::max(heightOf(_stretch.from), 0.0f), to = std::min(heightOf(_stretch.to), height);
    if (_settings.halfWidth <= 0 || from >= to) return;

    // Puts the zero point at the middle of the lower edge, where the heights start.
    const Placement place = list.PlacementOf(Object()).Moved(rect.Middle() - glm::vec2(0, height / 2));
    const float pixel = 1 / (place.Scale().x * list.PixelsPerUnit());
    const TextureArea art = ArtAtlas::Get().AreaFor(
        _settings.sprite, 2 * _settings.halfWidth / _settings.sprite.Size().x / pixel);
    list.SetPaint(paint);
    list.BeginShape(*art.texture);
    // A span of 100 with rows of 24 gives ceil(4.17) = 5 rows of 20, so 6 lines of points.
    const int rows = std::max(1, int(std::ceil((to - from) / std::max(_settings.rowHeight, 1.0f))));
    for (int row = 0; row <= rows; ++row) {
        const float y = from + (to - from) * float(row) / float(rows);
        const float half = _stretch.widthScale * _settings.halfWidth *
                           _stretch.perspective.ScaleAt(_stretch.perspective.DistanceAt(y - _stretch.origin));
        const Color color =
            WithAlpha(White, FadeOver(y, _settings.fadeBottom) * FadeOver(height - y, _settings.fadeTop));
        // A transparent pixel on either side antialiases the edges.
        list.AddPoint({place.At({-half - pixel, y}), art.At({0, 0.5f}), WithAlpha(White, 0)});
        list.AddPoint({place.At({-half, y}), art.At({0, 0.5f}), color});
        list.AddPoint({place.At({half, y}), art.At({1, 0.5f}), color});
        list.AddPoint({place.At({half + pixel, y}), art.At({1, 0.5f}), WithAlpha(White, 0)});
        if (row == 0) continue;
        for (std::uint32_t column = 0; column < 3; ++column) {
            // Each line adds four points: for row 2, column 1 joins points 5 and 6 to 9 and 10.
            const std::uint32_t below = std::uint32_t(row - 1) * 4 + column, here = below + 4;
            list.AddTriangle(below, here, here + 1);
            list.AddTriangle(below, here + 1, below + 1);
        }
    }
}
