/*
 * Keeps the sorting, tint and effects of a visible component and enters it with the painter while
 * it is enabled. The setters return early on an equal value, since Changed() makes cached subtree
 * pictures redraw.
 */
#include "engine/draw/Renderer.h"

#include "engine/draw/DrawList.h"
#include "engine/draw/Painter.h"

// The first renderer gets 1, the next 2.
static std::uint32_t NextNumber() {
    static std::uint32_t last = 0;
    return ++last;
}

Renderer::Renderer(Sorting sorting, Color tint) : _sorting(sorting), _tint(tint), _number(NextNumber()) {}

void Renderer::OnEnable() {
    Painter::Get().Enter(*this);
}

void Renderer::OnDisable() {
    Painter::Get().Leave(*this);
}

void Renderer::SetSortingLayer(SortingLayer layer) {
    if (layer == _sorting.layer) return;
    _sorting.layer = layer;
    Changed();
}

void Renderer::SetOrder(int order) {
    if (order == _sorting.order) return;
    _sorting.order = order;
    Changed();
}

void Renderer::SetTint(Color tint) {
    if (tint == _tint) return;
    _tint = tint;
    Changed();
}

void Renderer::SetEffects(const Effects& effects) {
    if (effects == _effects) return;
    _effects = effects;
    Changed();
}

Paint Renderer::GetPaint(Blend blend) const {
    return {_tint, blend, _effects};
}

// The creation number isn't part of the look, so `copy` keeps its own.
void Renderer::CopyLookTo(Renderer& copy) const {
    copy._sorting = _sorting;
    copy._tint = _tint;
    copy._effects = _effects;
}
