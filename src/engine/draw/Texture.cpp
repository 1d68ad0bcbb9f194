/*
 * Keeps pictures in the layers of GL texture arrays and lets one of them serve as a render target.
 * A stack owns the GL texture and a flag per layer; a texture claims the first free layer when it
 * is made and gives it back when destroyed. Growing replaces the GL texture by one with another
 * id, which is why textures ask their stack for the id at each use.
 */
#include "engine/draw/Texture.h"

#include "engine/draw/Window.h"

#include <epoxy/gl.h>

#include <algorithm>

TextureStack::TextureStack(glm::ivec2 size, int layers) : _size(size), _isTaken(std::size_t(layers)) {
    Allocate();
}

// Leaves the new texture bound, which Grow() relies on when it copies into it.
void TextureStack::Allocate() {
    glGenTextures(1, &_id);
    glBindTexture(GL_TEXTURE_2D_ARRAY, _id);
    // This storage can't be resized later, so more layers need a new texture.
    glTexStorage3D(GL_TEXTURE_2D_ARRAY, 1, GL_RGBA8, _size.x, _size.y, int(_isTaken.size()));
    for (const GLenum filter : {GL_TEXTURE_MIN_FILTER, GL_TEXTURE_MAG_FILTER})
        glTexParameteri(GL_TEXTURE_2D_ARRAY, filter, GL_LINEAR);
    for (const GLenum wrap : {GL_TEXTURE_WRAP_S, GL_TEXTURE_WRAP_T})
        glTexParameteri(GL_TEXTURE_2D_ARRAY, wrap, GL_CLAMP_TO_EDGE);
}

// Closing the window destroys the GL context and everything in it.
TextureStack::~TextureStack() {
    if (Window::IsOpen()) glDeleteTextures(1, &_id);
}

bool TextureStack::IsFull() const {
    return std::ranges::find(_isTaken, false) == _isTaken.end();
}

void TextureStack::Grow(int layers) {
    const unsigned before = _id;
    const int count = int(_isTaken.size());
    // Must come before Allocate(), which takes the number of layers from this list. The added
    // flags are false, so the new layers are free.
    _isTaken.resize(std::size_t(count + layers));
    Allocate();
    unsigned reading = 0;
    glGenFramebuffers(1, &reading);
    glBindFramebuffer(GL_READ_FRAMEBUFFER, reading);
    // Growing from 2 layers by 3 copies layers 0 and 1 and leaves 2 to 4 without defined pixels
    // until they are written.
    for (int layer = 0; layer < count; ++layer) {
        glFramebufferTextureLayer(GL_READ_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, before, 0, layer);
        glCopyTexSubImage3D(GL_TEXTURE_2D_ARRAY, 0, 0, 0, layer, 0, 0, _size.x, _size.y);
    }
    glBindFramebuffer(GL_READ_FRAMEBUFFER, 0);
    glDeleteFramebuffers(1, &reading);
    glDeleteTextures(1, &before);
}

Texture::Texture(std::shared_ptr<TextureStack> stack) : _stack(std::move(stack)) {
    const auto free = std::ranges::find(_stack->_isTaken, false);
    _layer = int(free - _stack->_isTaken.begin());
    *free = true;
}

void Texture::Write(glm::ivec2 corner, glm::ivec2 size, const void* pixels) {
    glBindTexture(GL_TEXTURE_2D_ARRAY, Id());
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    glTexSubImage3D(GL_TEXTURE_2D_ARRAY, 0, corner.x, corner.y, _layer, size.x, size.y, 1, GL_RGBA,
                    GL_UNSIGNED_BYTE, pixels);
}

RenderTexture::RenderTexture(glm::ivec2 size) : _texture(size) {
    glGenFramebuffers(1, &_frame);
    glBindFramebuffer(GL_FRAMEBUFFER, _frame);
    // The frame refers to the GL texture by id. That stays valid because this texture has a stack
    // of its own, which nobody else can reach to grow it.
    glFramebufferTextureLayer(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, _texture.Id(), 0, _texture.Layer());
}

RenderTexture::~RenderTexture() {
    if (Window::IsOpen()) glDeleteFramebuffers(1, &_frame);
}

void RenderTexture::Begin() {
    glBindFramebuffer(GL_FRAMEBUFFER, _frame);
    // The viewport isn't part of the framebuffer, so it has to be set along with it.
    glViewport(0, 0, _texture.Size().x, _texture.Size().y);
    glClearColor(0, 0, 0, 0);
    glClear(GL_COLOR_BUFFER_BIT);
}
