/*
 * Combines a text and its style with the layout made from them. The style is fixed at
 * construction, while the text can be replaced. No width is given to the layout, so lines break
 * only at line ends in the text.
 */
#pragma once

#include "engine/draw/Renderer.h"
#include "engine/draw/TextShape.h"
#include "engine/draw/TextStyle.h"

#include <string>

// Text in the world, vertically centred on its object.
class WorldText final : public Renderer {
public:
    struct Settings {
        std::string text;
        float size = 0.46f;  // of the letters, in world units
        Color tint = White;
        TextAlign align = TextAlign::Centre;
        TextOutline outline;
        TextShadow shadow;
        SortingLayer layer = SortingLayer::Default;
        int order = 0;
    };
    explicit WorldText(Settings settings);

    const std::string& Text() const { return _text; }
    void SetText(std::string text);

    void Draw(DrawList& list) const override;
    void CopyLook(SceneObject& copy) const override;

private:
    std::string _text;
    float _size;
    TextAlign _align;
    TextOutline _outline;
    TextShadow _shadow;
    // Must stay below the text and the alignment: members are initialised in this order, and the
    // layout needs both.
    TextShape _shape;
};
