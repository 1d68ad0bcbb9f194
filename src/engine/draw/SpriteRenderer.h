/*
 * Declares the world component for a single sprite, which keeps its sprite, size, fill, blend and
 * flips itself and leaves sorting, tint and effects to its base class.
 */
#pragma once

#include "engine/draw/Renderer.h"
#include "engine/draw/Sprite.h"

#include <optional>

#include <glm/vec2.hpp>

// Draws a sprite centred on its object.
class SpriteRenderer final : public Renderer {
public:
    // CopyLook() names these fields in a designated initialiser, and C++ requires those in the
    // order of declaration, so reordering fields can break such calls.
    struct Settings {
        Sprite sprite;
        Color tint = White;
        std::optional<glm::vec2> size;  // in world units; unset: the size of the art
        SpriteFill fill = SpriteFill::Stretched;
        bool flipX = false;
        bool flipY = false;
        Blend blend = Blend::Normal;
        SortingLayer layer = SortingLayer::Default;
        int order = 0;
    };
    explicit SpriteRenderer(Settings settings);

    const Sprite& GetSprite() const { return _sprite; }
    void SetSprite(const Sprite& sprite);
    glm::vec2 Size() const;
    void SetSize(std::optional<glm::vec2> size);
    void SetFlip(bool x, bool y);

    void Draw(DrawList& list) const override;
    void CopyLook(SceneObject& copy) const override;

private:
    Sprite _sprite;
    std::optional<glm::vec2> _size;
    SpriteFill _fill;
    Blend _blend;
    bool _flipX, _flipY;
};
