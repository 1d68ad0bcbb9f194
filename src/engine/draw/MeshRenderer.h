#pragma once

#include "engine/draw/Renderer.h"
#include "engine/draw/Sprite.h"

#include <cstdint>
#include <vector>

#include <glm/vec2.hpp>

// Triangles made by the game.
struct Mesh {
    struct Vertex {
        glm::vec2 position;
        glm::vec2 art{0.5f};  // point of the sprite: 0, 0 is its upper left corner, 1, 1 the lower right
        Color color = White;
    };

    std::vector<Vertex> vertices;
    std::vector<std::uint32_t> triangles;  // three indexes each
};

class MeshRenderer final : public Renderer {
public:
    struct Settings {
        Mesh mesh;
        Sprite sprite;  // none: plain colour
        Color tint = White;
        Blend blend = Blend::Normal;
        SortingLayer layer = SortingLayer::Default;
        int order = 0;
    };
    explicit MeshRenderer(Settings settings);

    void Draw(DrawList& list) const override;
    void CopyLook(SceneObject& copy) const override;

private:
    Mesh _mesh;
    Sprite _sprite;
    Blend _blend;
};
