#include "engine/draw/Texture.h"

#include "engine/draw/Window.h"

#include <epoxy/gl.h>

Texture::Texture(glm::ivec2 size) : _size(size) {
    glGenTextures(1, &_id);
    glBindTexture(GL_TEXTURE_2D, _id);
    glTexStorage2D(GL_TEXTURE_2D, 1, GL_RGBA8, size.x, size.y);
    for (const GLenum filter : {GL_TEXTURE_MIN_FILTER, GL_TEXTURE_MAG_FILTER})
        glTexParameteri(GL_TEXTURE_2D, filter, GL_LINEAR);
    for (const GLenum wrap : {GL_TEXTURE_WRAP_S, GL_TEXTURE_WRAP_T})
        glTexParameteri(GL_TEXTURE_2D, wrap, GL_CLAMP_TO_EDGE);
}

// With the window goes all that it has drawn with.
Texture::~Texture() {
    if (Window::IsOpen()) glDeleteTextures(1, &_id);
}

void Texture::Write(glm::ivec2 corner, glm::ivec2 size, const void* pixels) {
    glBindTexture(GL_TEXTURE_2D, _id);
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    glTexSubImage2D(GL_TEXTURE_2D, 0, corner.x, corner.y, size.x, size.y, GL_RGBA, GL_UNSIGNED_BYTE, pixels);
}

RenderTexture::RenderTexture(glm::ivec2 size) : _texture(size) {
    glGenFramebuffers(1, &_frame);
    glBindFramebuffer(GL_FRAMEBUFFER, _frame);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, _texture.Id(), 0);
}

RenderTexture::~RenderTexture() {
    if (Window::IsOpen()) glDeleteFramebuffers(1, &_frame);
}

void RenderTexture::Begin() {
    glBindFramebuffer(GL_FRAMEBUFFER, _frame);
    glViewport(0, 0, _texture.Size().x, _texture.Size().y);
    glClearColor(0, 0, 0, 0);
    glClear(GL_COLOR_BUFFER_BIT);
}
