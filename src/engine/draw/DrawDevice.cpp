#include "engine/draw/DrawDevice.h"

#include "engine/draw/DrawList.h"
#include "engine/draw/Texture.h"
#include "engine/draw/Window.h"

#include <epoxy/gl.h>

#include <stdexcept>
#include <string>

static constexpr const char* VertexShader = R"(#version 300 es
uniform vec2 scale, offset;

layout(location = 0) in vec2 position;
layout(location = 1) in vec2 art;
layout(location = 2) in vec4 color;
layout(location = 3) in vec4 effects;
layout(location = 4) in float clipBelowY;

out vec2 artAt;
out vec4 tint;
flat out vec4 effect;
out float aboveClip;

void main() {
    gl_Position = vec4(position * scale + offset, 0.0, 1.0);
    artAt = art;
    tint = color;
    effect = effects;
    aboveClip = clipBelowY < -1e30 ? 1e3 : position.y - clipBelowY;
}
)";

// The pictures of letters hold the distance from the letter's edge: the middle value lies on it, and the
// whole range spans GlyphSpread letter sizes. A letter's size is GlyphPixels of its texture.
static constexpr const char* FragmentShader = R"(#version 300 es
precision highp float;

const float GlyphSpread = 0.375, GlyphPixels = 96.0, MostGrowth = 0.2;

uniform sampler2D source;
uniform float pixelsPerUnit;

in vec2 artAt;
in vec4 tint;
flat in vec4 effect;
in float aboveClip;

out vec4 pixel;

void main() {
    vec4 color = texture(source, artAt);
    mat2 step = mat2(dFdx(artAt), dFdy(artAt));  // undefined within the branch
    if (effect.w > 0.0) {
        vec2 size = vec2(textureSize(source, 0));
        float pixelSize = sqrt(abs(determinant(step)) * size.x * size.y) / GlyphPixels;
        float distance = (color.r - 0.5) * GlyphSpread;
        float blur = max(effect.y * MostGrowth, pixelSize);
        float cover = clamp((distance + effect.x * MostGrowth) / blur + 0.5, 0.0, 1.0);
        color = tint * (effect.y > 0.0 ? cover * cover * (3.0 - 2.0 * cover) : cover);
    } else {
        color *= tint;
        color.rgb = mix(color.rgb, vec3(dot(color.rgb, vec3(0.3, 0.59, 0.11))), effect.x);
        color.rgb = mix(color.rgb, vec3(color.a), effect.y);
    }
    color *= clamp(aboveClip * pixelsPerUnit + 0.5, 0.0, 1.0);
    color.a *= 1.0 - effect.z;
    pixel = color;
}
)";

static unsigned Compiled(GLenum kind, const char* source) {
    const unsigned shader = glCreateShader(kind);
    glShaderSource(shader, 1, &source, nullptr);
    glCompileShader(shader);
    int isCompiled = 0;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &isCompiled);
    if (!isCompiled) {
        std::string reason(1024, '\0');
        glGetShaderInfoLog(shader, int(reason.size()), nullptr, reason.data());
        throw std::runtime_error("A shader doesn't compile: " + reason);
    }
    return shader;
}

template <class Vertex, class Member>
static void DescribeMember(unsigned location, Member Vertex::*member, int count, GLenum type) {
    static const Vertex vertex{};
    const auto* place = reinterpret_cast<const void*>(reinterpret_cast<const char*>(&(vertex.*member)) -
                                                      reinterpret_cast<const char*>(&vertex));
    glEnableVertexAttribArray(location);
    glVertexAttribPointer(location, count, type, type == GL_UNSIGNED_BYTE, sizeof(Vertex), place);
}

DrawDevice::DrawDevice() {
    _program = glCreateProgram();
    for (const auto& [kind, source] :
         {std::pair(GL_VERTEX_SHADER, VertexShader), std::pair(GL_FRAGMENT_SHADER, FragmentShader)}) {
        const unsigned shader = Compiled(kind, source);
        glAttachShader(_program, shader);
        glDeleteShader(shader);
    }
    glLinkProgram(_program);
    int isLinked = 0;
    glGetProgramiv(_program, GL_LINK_STATUS, &isLinked);
    if (!isLinked) throw std::runtime_error("The shaders don't fit together");
    glUseProgram(_program);
    _scaleUniform = glGetUniformLocation(_program, "scale");
    _offsetUniform = glGetUniformLocation(_program, "offset");
    _pixelsPerUnitUniform = glGetUniformLocation(_program, "pixelsPerUnit");
    glGenVertexArrays(1, &_arrays);
    glBindVertexArray(_arrays);
    glGenBuffers(1, &_vertices);
    glBindBuffer(GL_ARRAY_BUFFER, _vertices);
    glGenBuffers(1, &_indexes);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, _indexes);
    using Vertex = DrawList::Vertex;
    DescribeMember(0, &Vertex::position, 2, GL_FLOAT);
    DescribeMember(1, &Vertex::art, 2, GL_FLOAT);
    DescribeMember(2, &Vertex::color, 4, GL_UNSIGNED_BYTE);
    DescribeMember(3, &Vertex::effects, 4, GL_UNSIGNED_BYTE);
    DescribeMember(4, &Vertex::clipBelowY, 1, GL_FLOAT);

    glEnable(GL_BLEND);
}

DrawDevice::~DrawDevice() {
    if (!Window::IsOpen()) return;
    glDeleteProgram(_program);
    glDeleteVertexArrays(1, &_arrays);
    glDeleteBuffers(1, &_vertices);
    glDeleteBuffers(1, &_indexes);
}

void DrawDevice::BeginScreen(glm::ivec2 size, glm::vec3 background) {
    _drawCalls = 0;
    glBindFramebuffer(GL_FRAMEBUFFER, 0);
    glViewport(0, 0, size.x, size.y);
    glClearColor(background.r, background.g, background.b, 1);
    glClear(GL_COLOR_BUFFER_BIT);
}

void DrawDevice::Draw(const DrawList& list, glm::vec2 lowerLeft, glm::vec2 upperRight) {
    if (list.IsEmpty()) return;
    const glm::vec2 scale = 2.0f / (upperRight - lowerLeft), offset = -1.0f - lowerLeft * scale;
    glUniform2f(_scaleUniform, scale.x, scale.y);
    glUniform2f(_offsetUniform, offset.x, offset.y);
    glUniform1f(_pixelsPerUnitUniform, list.PixelsPerUnit());

    glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(list._vertices.size() * sizeof(list._vertices[0])),
                 list._vertices.data(), GL_STREAM_DRAW);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, GLsizeiptr(list._indexes.size() * sizeof(list._indexes[0])),
                 list._indexes.data(), GL_STREAM_DRAW);

    for (std::size_t i = 0; i < list._batches.size(); ++i) {
        const DrawList::Batch& batch = list._batches[i];
        const std::size_t end =
            i + 1 < list._batches.size() ? list._batches[i + 1].begin : list._indexes.size();
        // Colours come multiplied by their alpha.
        glBlendFuncSeparate(batch.isInside ? GL_DST_ALPHA : GL_ONE, GL_ONE_MINUS_SRC_ALPHA,
                            batch.isInside ? GL_ZERO : GL_ONE,
                            batch.isInside ? GL_ONE : GL_ONE_MINUS_SRC_ALPHA);
        glBindTexture(GL_TEXTURE_2D, batch.texture->Id());
        const bool isClipped = batch.clip != ClipBox();
        isClipped ? glEnable(GL_SCISSOR_TEST) : glDisable(GL_SCISSOR_TEST);
        if (isClipped) {
            const glm::ivec2 from(glm::floor(batch.clip.from)), to(glm::ceil(batch.clip.to));
            glScissor(from.x, from.y, std::max(to.x - from.x, 0), std::max(to.y - from.y, 0));
        }
        glDrawElements(GL_TRIANGLES, GLsizei(end - batch.begin), GL_UNSIGNED_INT,
                       reinterpret_cast<const void*>(batch.begin * sizeof(list._indexes[0])));
        ++_drawCalls;
    }
    glDisable(GL_SCISSOR_TEST);
}
