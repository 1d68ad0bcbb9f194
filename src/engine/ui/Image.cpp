/*
 * Draws a sprite or a plain quad into a rectangle, in full or in part. `Draw` turns the settings
 * into a shape centred in the rectangle. A share that opens from one side narrows the visible part
 * of that shape, while a clockwise one goes to `DrawSector`, which builds a fan of triangles
 * instead.
 */
#include "engine/ui/Image.h"

#include "engine/draw/SpriteShape.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/UIRect.h"

#include <algorithm>
#include <cmath>

// The base class holds the live tint and touch setting from here on; the setters don't update
// their copies in `_settings`.
Image::Image(Settings settings) : UIGraphic(settings.tint, settings.catchesTouches), _settings(settings) {}

glm::vec2 Image::DrawnSize(const UIRect& rect) const {
    const glm::vec2 art = _settings.sprite.Size();
    if (!_settings.keepsAspect || art.x <= 0 || art.y <= 0) return rect.Size();
    // The smaller ratio lets both sides fit: art of 200 x 100 in a rectangle of 100 x 100 gives
    // min(0.5, 1), so 100 x 50 is drawn.
    return art * std::min(rect.Size().x / art.x, rect.Size().y / art.y);
}

void Image::Draw(DrawList& list, const UIRect& rect, const Paint& paint) const {
    if (_settings.shown <= 0) return;
    Paint own = paint;
    own.blend = _settings.blend;
    list.SetPaint(own);
    const float margin = GetEffects().outline.a > 0 ? GetEffects().outlineWidth + 1 : 0;
    const Placement place = list.PlacementOf(Object()).Moved(rect.Middle());
    SpriteShape shape{.sprite = _settings.sprite,
                      .size = DrawnSize(rect),
                      .artSize = _settings.borderScale,
                      .fill = _settings.fill,
                      .cell = _settings.cell,
                      .margin = margin,
                      .isSoft = true};
    const float shown = std::min(_settings.shown, 1.0f), hidden = 1 - shown;
    if (hidden > 0) {
        switch (_settings.shownFrom) {
            case ShownFrom::Left:
                shape.visible = {0, 0, shown, 1};
                break;
            case ShownFrom::Right:
                shape.visible = {hidden, 0, 1, 1};
                break;
            case ShownFrom::Bottom:
                // `visible` counts from the top: with 0.25 shown it runs from 0.75 to 1, the
                // lowest quarter.
                shape.visible = {0, hidden, 1, 1};
                break;
            case ShownFrom::Top:
                shape.visible = {0, 0, 1, shown};
                break;
            case ShownFrom::Clockwise:
                return DrawSector(list, place, shape.size);
        }
    }
    if (shape.sprite) return shape.Draw(list, place);
    // The margin as a share of the size: 3 units on a width of 100 widen the quad to -0.03 to
    // 1.03.
    const glm::vec2 beyond = margin / glm::max(shape.size, glm::vec2(1));
    const glm::vec2 from = glm::vec2(shape.visible) - beyond,
                    to = glm::vec2(shape.visible.z, shape.visible.w) + beyond;
    const auto at = [&](float x, float y) { return place.At(glm::vec2(x - 0.5f, 0.5f - y) * shape.size); };
    list.AddQuad(ArtAtlas::Get().WhiteArea(),
                 {at(from.x, from.y), at(to.x, from.y), at(to.x, to.y), at(from.x, to.y)});
}

// A sector that opens clockwise from the top.
void Image::DrawSector(DrawList& list, const Placement& placement, glm::vec2 size) const {
    const glm::vec2 scale = placement.Scale() * size / glm::max(_settings.sprite.Size(), glm::vec2(1));
    const TextureArea area = ArtAtlas::Get().AreaFor(_settings.sprite, std::max(scale.x, scale.y));
    const auto add = [&](glm::vec2 part) {
        list.AddPoint({placement.At(part * size), area.At({0.5f + part.x, 0.5f - part.y})});
    };
    // Where a ray from the middle leaves the unit square.
    const auto onEdge = [](float turn) {
        const glm::vec2 ray{std::sin(glm::radians(360 * turn)), std::cos(glm::radians(360 * turn))};
        // Dividing by the longer component stretches the ray to the edge: an eighth of a turn
        // gives about (0.707, 0.707), which becomes (0.5, 0.5), the upper right corner.
        return ray * 0.5f / std::max(std::abs(ray.x), std::abs(ray.y));
    };
    list.BeginShape(*area.texture);
    add({0, 0});
    add(onEdge(0));
    std::uint32_t last = 1;
    // Stopping at each corner keeps the outer edge straight between two points. With 0.5 shown,
    // points are added at 0.125, 0.375 and 0.5, and the loop ends after three triangles.
    for (const float corner : {0.125f, 0.375f, 0.625f, 0.875f, 1.0f}) {
        add(onEdge(std::min(corner, _settings.shown)));
        list.AddTriangle(0, last, last + 1);
        ++last;
        if (corner >= _settings.shown) break;
    }
}

void Image::CopyLook(SceneObject& copy) const {
    Settings settings = _settings;
    settings.tint = Tint();
    // The copy must not take touches from graphics underneath it.
    settings.catchesTouches = false;
    copy.Add<Image>(settings).SetEffects(GetEffects());
}
