#pragma once

#include <glm/vec2.hpp>

// Pixels on the graphics chip, their colours multiplied by alpha.
class Texture {
public:
    explicit Texture(glm::ivec2 size);
    Texture(const Texture&) = delete;
    Texture& operator=(const Texture&) = delete;
    ~Texture();

    glm::ivec2 Size() const { return _size; }
    unsigned Id() const { return _id; }

    // Rows from top to bottom, without gaps.
    void Write(glm::ivec2 corner, glm::ivec2 size, const void* pixels);

private:
    glm::ivec2 _size;
    unsigned _id = 0;
};

// A texture that can be drawn on.
class RenderTexture {
public:
    explicit RenderTexture(glm::ivec2 size);
    ~RenderTexture();

    const Texture& Pixels() const { return _texture; }
    // What is drawn from now on goes here, onto nothing.
    void Begin();

private:
    Texture _texture;
    unsigned _frame = 0;
};
