#pragma once

#include "engine/draw/Renderer.h"
#include "engine/draw/Sprite.h"

#include <glm/vec2.hpp>

// Draws one cell of a picture that is divided into a grid, so that neighbouring tiles can show one large
// picture together.
class TiledRotatedSprite final : public Renderer {
public:
    struct Settings {
        Sprite sprite;
        glm::vec2 gridIndex{0};  // of the cell; 0, 0 is the upper left one
        glm::vec2 tiling{1};     // columns and rows of the picture
        float rotation = 0;      // of the cell's picture within the object, in degrees
        glm::vec2 size{1};       // in world units
        Color tint = White;
        SortingLayer layer = SortingLayer::Default;
        int order = 0;
    };
    explicit TiledRotatedSprite(Settings settings);

    void SetGridIndex(glm::vec2 index);
    void SetTiling(glm::vec2 tiling);
    void SetRotation(float degrees);

    void Draw(DrawList& list) const override;
    void CopyLook(SceneObject& copy) const override;

private:
    Settings _settings;
};
