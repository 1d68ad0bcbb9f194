#include "engine/draw/Ribbon.h"

Ribbon::Ribbon(DrawList& list, const Paint& paint)
    : _list(list), _art(ArtAtlas::Get().WhiteArea().At({0.5f, 0.5f})) {
    _list.SetPaint(paint);
    _list.BeginShape(*ArtAtlas::Get().WhiteArea().texture);
}

// Four points lie across the band: the outer ones are clear, half a pixel beyond the edge.
void Ribbon::Add(glm::vec2 position, glm::vec2 along, float halfWidth, const Color& color) {
    const float softness = 0.5f / _list.PixelsPerUnit();
    const glm::vec2 across{-along.y, along.x};
    const float inner = std::max(halfWidth - softness, 0.0f), outer = halfWidth + softness;
    const Color clear = WithAlpha(color, 0);
    _list.AddPoint({position - across * outer, _art, clear});
    _list.AddPoint({position - across * inner, _art, color});
    _list.AddPoint({position + across * inner, _art, color});
    _list.AddPoint({position + across * outer, _art, clear});
    if (_count > 0)
        for (std::uint32_t i = 0; i < 3; ++i) {
            const std::uint32_t next = 4 * _count + i, before = next - 4;
            _list.AddTriangle(before, before + 1, next);
            _list.AddTriangle(before + 1, next + 1, next);
        }
    ++_count;
}
