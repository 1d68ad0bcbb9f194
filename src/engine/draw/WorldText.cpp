/*
 * Draws a text at its object's placement from a layout that is kept between frames. Only the
 * constructor and SetText() lay it out; size, outline and shadow are applied when drawing.
 */
#include "engine/draw/WorldText.h"

#include "engine/draw/DrawList.h"
#include "engine/scene/SceneObject.h"

// The text has been moved out of the settings by the time the shape is made, so the shape reads
// the member.
WorldText::WorldText(Settings settings)
    : Renderer({settings.layer, settings.order}, settings.tint),
      _text(std::move(settings.text)),
      _size(settings.size),
      _align(settings.align),
      _outline(settings.outline),
      _shadow(settings.shadow),
      _shape(_text, _align) {}

void WorldText::SetText(std::string text) {
    // Setting the same text each frame costs no new layout.
    if (text == _text) return;
    _text = std::move(text);
    _shape = TextShape(_text, _align);
    Changed();
}

void WorldText::Draw(DrawList& list) const {
    _shape.Draw(list, list.PlacementOf(Object()), GetPaint(Blend::Normal), {_size, _outline, _shadow});
}

void WorldText::CopyLook(SceneObject& copy) const {
    CopyLookTo(copy.Add<WorldText>(
        {.text = _text, .size = _size, .align = _align, .outline = _outline, .shadow = _shadow}));
}
