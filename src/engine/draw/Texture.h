#pragma once

#include <memory>
#include <vector>

#include <glm/vec2.hpp>

// Room on the graphics chip for textures of one size, which are drawn together.
class TextureStack {
public:
    TextureStack(glm::ivec2 size, int layers);
    TextureStack(const TextureStack&) = delete;
    TextureStack& operator=(const TextureStack&) = delete;
    ~TextureStack();

    bool IsFull() const;
    // Makes room for more layers; those that are there keep their pixels.
    void Grow(int layers);

private:
    friend class Texture;

    void Allocate();

    glm::ivec2 _size;
    unsigned _id = 0;
    std::vector<bool> _isTaken;  // each layer
};

// Pixels on the graphics chip, their colours multiplied by alpha.
class Texture {
public:
    explicit Texture(glm::ivec2 size) : Texture(std::make_shared<TextureStack>(size, 1)) {}
    // On a layer that is still free.
    explicit Texture(std::shared_ptr<TextureStack> stack);
    Texture(const Texture&) = delete;
    Texture& operator=(const Texture&) = delete;
    ~Texture() { _stack->_isTaken[std::size_t(_layer)] = false; }

    glm::ivec2 Size() const { return _stack->_size; }
    // Of its stack.
    unsigned Id() const { return _stack->_id; }
    int Layer() const { return _layer; }

    // Rows from top to bottom, without gaps.
    void Write(glm::ivec2 corner, glm::ivec2 size, const void* pixels);

private:
    std::shared_ptr<TextureStack> _stack;
    int _layer;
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
