/*
 * Builds a band as one shape of the draw list. The constructor sets the paint and begins the
 * shape, each Add() appends a row of four vertices and joins it to the row before, and round ends
 * are further rows of changing width. Rows must come in order along the band, with no other shape
 * begun on the list in between, because vertex indices count from the start of the shape.
 */
#include "engine/draw/Ribbon.h"

#include <algorithm>
#include <cmath>

constexpr int StepsOfRoundEnd = 10;

Ribbon::Ribbon(DrawList& list, const Paint& paint)
    : _list(list), _art(ArtAtlas::Get().WhiteArea().At({0.5f, 0.5f})) {
    _list.SetPaint(paint);
    _list.BeginShape(*ArtAtlas::Get().WhiteArea().texture);
}

// Four vertices across: the outer two are transparent and half a pixel beyond the edge, for antialiasing.
void Ribbon::Add(glm::vec2 position, glm::vec2 along, float halfWidth, const Color& color, glm::vec2 facing) {
    const glm::vec2 across{-along.y, along.x};
    // Limiting `inwards` to the half width lets the inner vertices of a very thin band meet in the
    // middle instead of crossing.
    const float softness = 0.5f / _list.PixelsPerUnit(), inwards = std::min(softness, halfWidth);
    const glm::vec2 forwards = along * facing.x, left = across * facing.y, edge = across * halfWidth;
    const Color clear = WithAlpha(color, 0);
    _list.AddPoint({position - edge + (forwards - left) * softness, _art, clear});
    _list.AddPoint({position - edge - (forwards - left) * inwards, _art, color});
    _list.AddPoint({position + edge - (forwards + left) * inwards, _art, color});
    _list.AddPoint({position + edge + (forwards + left) * softness, _art, clear});
    if (_count > 0)
        for (std::uint32_t i = 0; i < 3; ++i) {
            // The second row, with _count at 1, has vertices 4 to 7 and is joined to 0 to 3 by
            // three strips of two triangles.
            const std::uint32_t next = 4 * _count + i, before = next - 4;
            _list.AddTriangle(before, before + 1, next);
            _list.AddTriangle(before + 1, next + 1, next);
        }
    ++_count;
}

// Starts at the tip with width 0 and stops at 81 degrees, as the caller's own point is the step at
// 90.
void Ribbon::AddRoundBegin(glm::vec2 position, glm::vec2 along, float halfWidth, const Color& color) {
    for (int i = 0; i < StepsOfRoundEnd; ++i) {
        const float angle = glm::radians(90.0f) * float(i) / StepsOfRoundEnd;
        const glm::vec2 facing{-std::cos(angle), std::sin(angle)};
        Add(position + along * (halfWidth * facing.x), along, halfWidth * facing.y, color, facing);
    }
}

void Ribbon::AddRoundEnd(glm::vec2 position, glm::vec2 along, float halfWidth, const Color& color) {
    for (int i = StepsOfRoundEnd - 1; i >= 0; --i) {
        const float angle = glm::radians(90.0f) * float(i) / StepsOfRoundEnd;
        const glm::vec2 facing{std::cos(angle), std::sin(angle)};
        Add(position + along * (halfWidth * facing.x), along, halfWidth * facing.y, color, facing);
    }
}
