#pragma once

#include <memory>
#include <vector>

#include <glm/vec2.hpp>

// A texture array on the GPU. Textures of one stack can share a draw call.
class TextureStack {
public:
    TextureStack(glm::ivec2 size, int layers);
    TextureStack(const TextureStack&) = delete;
    TextureStack& operator=(const TextureStack&) = delete;
    ~TextureStack();

    bool IsFull() const;
    // Adds layers; existing ones keep their pixels.
    void Grow(int layers);

private:
    friend class Texture;

    void Allocate();

    glm::ivec2 _size;
    unsigned _id = 0;
    std::vector<bool> _isTaken;  // per layer
};

// One layer of a stack, with colours premultiplied by alpha.
class Texture {
public:
    explicit Texture(glm::ivec2 size) : Texture(std::make_shared<TextureStack>(size, 1)) {}
    // Takes a free layer, of which the stack must have one.
    explicit Texture(std::shared_ptr<TextureStack> stack);
    Texture(const Texture&) = delete;
    Texture& operator=(const Texture&) = delete;
    ~Texture() { _stack->_isTaken[std::size_t(_layer)] = false; }

    glm::ivec2 Size() const { return _stack->_size; }
    // Shared by all textures of a stack.
    unsigned Id() const { return _stack->_id; }
    int Layer() const { return _layer; }

    // `pixels` holds RGBA rows from top to bottom, tightly packed.
    void Write(glm::ivec2 corner, glm::ivec2 size, const void* pixels);

private:
    std::shared_ptr<TextureStack> _stack;
    int _layer;
};

// A texture that can be rendered to.
class RenderTexture {
public:
    explicit RenderTexture(glm::ivec2 size);
    ~RenderTexture();

    const Texture& Pixels() const { return _texture; }
    // Makes it the render target and clears it to transparent.
    void Begin();

private:
    Texture _texture;
    unsigned _frame = 0;
};
