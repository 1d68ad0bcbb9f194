/*
 * Draws the batches of a DrawList with OpenGL ES. One shader source is compiled into two programs,
 * without and with the effects on a graphic as a whole. The constructor leaves a vertex array and
 * two buffers bound; Draw() fills them with a list's vertices and indexes, then walks its batches,
 * setting program, blending, texture and scissor for each. BeginScreen() comes first in a frame,
 * as it selects and clears the screen and restarts the count of draw calls. Constructing and
 * drawing need a current GL context.
 */
#include "engine/draw/DrawDevice.h"

#include "engine/draw/DrawList.h"
#include "engine/draw/Texture.h"
#include "engine/draw/Window.h"

#include <epoxy/gl.h>
#include <glm/matrix.hpp>

#include <algorithm>
#include <stdexcept>
#include <string>

// The locations must match the DescribeMember() calls in the constructor. `aboveClip` is the
// height above the vertex's clipping line, which the fragment shader turns into an edge one pixel
// soft. A line below -1e30 means no clipping, and the fixed 1e3 keeps such huge numbers out of the
// interpolation.
static constexpr const char* VertexShader = R"(
uniform vec2 scale, offset;

layout(location = 0) in vec2 position;
layout(location = 1) in vec2 art;
layout(location = 2) in vec4 color;
layout(location = 3) in vec4 effects;
layout(location = 4) in float clipBelowY;
layout(location = 5) in float layer;

out vec3 artAt;
out vec4 tint;
flat out vec4 effect;
out float aboveClip;

void main() {
    gl_Position = vec4(position * scale + offset, 0.0, 1.0);
    artAt = vec3(art, layer);
    tint = color;
    effect = effects;
    aboveClip = clipBelowY < -1e30 ? 1e3 : position.y - clipBelowY;
}
)";

// Glyph textures are distance fields: 0.5 is the letter's edge, and the whole range spans GlyphSpread font
// sizes. A font size is GlyphPixels texels.
//
// GRAPHIC_EFFECTS adds the effects on a canvas graphic as a whole; the board is drawn without them.
static constexpr const char* FragmentShader = R"(
precision highp float;
precision highp sampler2DArray;

const float GlyphSpread = 0.375, GlyphPixels = 96.0, MaxGrowth = 0.2;

uniform sampler2DArray source;
uniform float pixelsPerUnit;

in vec3 artAt;
in vec4 tint;
flat in vec4 effect;
in float aboveClip;

out vec4 pixel;

float greyOf(vec3 color) {
    return dot(color, vec3(0.3, 0.59, 0.11));
}

#ifdef GRAPHIC_EFFECTS
uniform mat2 toUnits;  // from pixels of the screen to canvas units
uniform vec2 middle, size;  // of the picture, in pixels and in units
uniform vec4 overlay, outline;
uniform float outlineWidth, cornerRadius, saturation, sweep, dissolve, shown, pulse;

const float SweepSlant = 0.35, SweepWidth = 70.0, SplinterSize = 34.0;

float coverOf(float unitsBeyond) {
    return clamp(0.5 - unitsBeyond / length(toUnits[0]), 0.0, 1.0);
}

// The coverage of the rectangle with its round corners.
float boxAt(vec2 place) {
    vec2 beyond = abs(place) - size / 2.0 + cornerRadius;
    return coverOf(length(max(beyond, 0.0)) + min(max(beyond.x, beyond.y), 0.0) - cornerRadius);
}

// The coverage of the outline: the picture's largest one at this distance.
float outlineAt(vec2 place, mat2 step) {
    float cover = 0.0;
    for (int i = 0; i < 24; ++i) {
        float angle = float(i) * 6.2831853 / 24.0;
        vec2 away = vec2(cos(angle), sin(angle)) * outlineWidth;
        vec2 pixels = inverse(toUnits) * away;
        cover = max(cover, textureLod(source, artAt + vec3(step * pixels, 0.0), 0.0).a * boxAt(place + away));
    }
    return cover;
}

vec2 randomAt(vec2 cell) {
    vec3 mixed = fract(cell.xyx * vec3(0.1031, 0.1030, 0.0973));
    mixed += dot(mixed, mixed.yzx + 33.33);
    return fract((mixed.xx + mixed.yz) * mixed.zy);
}

// The opacity of the picture's glass splinters, each of which disappears at a random moment.
float splinterAt(vec2 place) {
    const float Softness = 0.2;
    vec2 at = place / SplinterSize, cell = floor(at);
    vec2 nearest = vec2(9.0), left = vec2(0.0);  // of the two closest splinters
    for (int y = -1; y <= 1; ++y)
        for (int x = -1; x <= 1; ++x) {
            vec2 other = cell + vec2(x, y), seed = randomAt(other);
            float distance = length(other + seed - at), moment = fract(seed.x * 7.0 + seed.y * 13.0);
            float gone = mix(-Softness, 1.0, dissolve), here = smoothstep(gone, gone + Softness, moment);
            if (distance < nearest.x) {
                nearest = vec2(distance, nearest.x);
                left = vec2(here, left.x);
            } else if (distance < nearest.y) {
                nearest.y = distance;
                left.y = here;
            }
        }
    return mix(left.y, left.x, 1.0 - coverOf((nearest.y - nearest.x) * SplinterSize / 2.0));
}

vec4 withGraphicEffects(vec4 color, mat2 step) {
    vec2 place = toUnits * (gl_FragCoord.xy - middle);
    bool isLetter = effect.w > 0.0;
    if (!isLetter) color *= boxAt(place);
    float reach = (size.x + SweepSlant * size.y) / 2.0 + SweepWidth;
    float fromBand = abs(place.x + SweepSlant * place.y - mix(-reach, reach, sweep));
    float light = 0.7 * smoothstep(SweepWidth, SweepWidth * 0.3, fromBand) + 0.4 * pulse;
    color.rgb = mix(color.rgb, vec3(color.a), min(light, 1.0));
    color.rgb = mix(color.rgb, overlay.rgb * color.a, overlay.a);
    if (outline.a > 0.0 && !isLetter && tint.a > 0.0)
        color += vec4(outline.rgb, 1.0) * outline.a * outlineAt(place, step) * (tint.a - color.a);
    color.rgb = mix(vec3(greyOf(color.rgb)), color.rgb, saturation);
    if (dissolve > 0.0) color *= splinterAt(place);
    if (shown < 1.0) color *= coverOf(place.x - (shown - 0.5) * size.x);
    return color;
}
#endif

void main() {
    vec4 color = texture(source, artAt);
    mat2 step = mat2(dFdx(artAt.xy), dFdy(artAt.xy));  // undefined within the branch
    if (effect.w > 0.0) {
        vec2 size = vec2(textureSize(source, 0).xy);
        float pixelSize = sqrt(abs(determinant(step)) * size.x * size.y) / GlyphPixels;
        float distance = (color.r - 0.5) * GlyphSpread;
        float blur = max(effect.y * MaxGrowth, pixelSize);
        float cover = clamp((distance + effect.x * MaxGrowth) / blur + 0.5, 0.0, 1.0);
        color = tint * (effect.y > 0.0 ? cover * cover * (3.0 - 2.0 * cover) : cover);
    } else {
        color *= tint;
        color.rgb = mix(color.rgb, vec3(greyOf(color.rgb)), effect.x);
        color.rgb = mix(color.rgb, vec3(color.a), effect.y);
    }
#ifdef GRAPHIC_EFFECTS
    color = withGraphicEffects(color, step);
#endif
    color *= clamp(aboveClip * pixelsPerUnit + 0.5, 0.0, 1.0);
    color.a *= 1.0 - effect.z;
    pixel = color;
}
)";

// The parts are joined in this order because GLSL wants #version before anything else, and an
// option has to be defined before the #ifdef that reads it. Failure throws with the driver's
// message, cut to 1024 bytes.
static unsigned Compiled(GLenum kind, const char* options, const char* source) {
    const unsigned shader = glCreateShader(kind);
    const char* const parts[] = {"#version 300 es\n", options, source};
    glShaderSource(shader, 3, parts, nullptr);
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

// An attribute is tied to the buffer that is bound to GL_ARRAY_BUFFER during this call, so bind it
// first. Bytes are normalised, 255 arriving in the shader as 1.0; floats pass unchanged.
template <class Vertex, class Member>
static void DescribeMember(unsigned location, Member Vertex::*member, int count, GLenum type) {
    // offsetof() takes a member's name, not a pointer to member, so the byte offset is measured on
    // an instance. For `color`, which follows two vec2, it is 16.
    static const Vertex vertex{};
    const auto* place = reinterpret_cast<const void*>(reinterpret_cast<const char*>(&(vertex.*member)) -
                                                      reinterpret_cast<const char*>(&vertex));
    glEnableVertexAttribArray(location);
    glVertexAttribPointer(location, count, type, type == GL_UNSIGNED_BYTE, sizeof(Vertex), place);
}

// A linked pair of shaders that owns its GL program. `options` is inserted into both sources.
struct DrawDevice::Program {
    unsigned id = glCreateProgram();

    explicit Program(const char* options) {
        for (const auto& [kind, source] :
             {std::pair(GL_VERTEX_SHADER, VertexShader), std::pair(GL_FRAGMENT_SHADER, FragmentShader)}) {
            const unsigned shader = Compiled(kind, options, source);
            glAttachShader(id, shader);
            // Only marks the shader for deletion: GL keeps it while it is attached, so it goes
            // together with the program.
            glDeleteShader(shader);
        }
        glLinkProgram(id);
        int isLinked = 0;
        glGetProgramiv(id, GL_LINK_STATUS, &isLinked);
        if (!isLinked) throw std::runtime_error("Cannot link the shaders");
    }
    ~Program() {
        // Deleting needs the GL context, so nothing is called once the window is closed.
        if (Window::IsOpen()) glDeleteProgram(id);
    }

    // glUniform*() writes to the program in use, not to `id`, so glUseProgram() must have selected
    // this program before any Set().
    void Set(const char* name, float value) const { glUniform1f(At(name), value); }
    void Set(const char* name, glm::vec2 value) const { glUniform2f(At(name), value.x, value.y); }
    void Set(const char* name, glm::vec4 value) const {
        glUniform4f(At(name), value.x, value.y, value.z, value.w);
    }
    void Set(const char* name, const glm::mat2& value) const {
        // glm stores matrices by column as GL does, hence no transposition.
        glUniformMatrix2fv(At(name), 1, GL_FALSE, &value[0][0]);
    }

private:
    // Gives -1 for a name that isn't an active uniform of the program, and GL silently ignores
    // values set there.
    int At(const char* name) const { return glGetUniformLocation(id, name); }
};

DrawDevice::DrawDevice()
    : _plain(std::make_unique<Program>("")),
      _withEffects(std::make_unique<Program>("#define GRAPHIC_EFFECTS\n")) {
    // The vertex array records the index buffer and the attributes, so it is bound before them.
    // Draw() binds neither it nor the buffers again and relies on them staying bound.
    glGenVertexArrays(1, &_arrays);
    glBindVertexArray(_arrays);
    glGenBuffers(1, &_vertices);
    glBindBuffer(GL_ARRAY_BUFFER, _vertices);
    glGenBuffers(1, &_indexes);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, _indexes);
    using Vertex = DrawList::Vertex;
    DescribeMember(0, &Vertex::position, 2, GL_FLOAT);
    DescribeMember(1, &Vertex::art, 2, GL_FLOAT);
    // The packed number is read as four bytes in memory order. On a little-endian machine the
    // lowest comes first, which is red.
    DescribeMember(2, &Vertex::color, 4, GL_UNSIGNED_BYTE);
    DescribeMember(3, &Vertex::effects, 4, GL_UNSIGNED_BYTE);
    DescribeMember(4, &Vertex::clipBelowY, 1, GL_FLOAT);
    DescribeMember(5, &Vertex::layer, 1, GL_FLOAT);

    glEnable(GL_BLEND);
}

DrawDevice::~DrawDevice() {
    // The two programs are destroyed after this body and check the window themselves.
    if (!Window::IsOpen()) return;
    glDeleteVertexArrays(1, &_arrays);
    glDeleteBuffers(1, &_vertices);
    glDeleteBuffers(1, &_indexes);
}

void DrawDevice::BeginScreen(glm::ivec2 size, glm::vec3 background) {
    _drawCalls = 0;
    glBindFramebuffer(GL_FRAMEBUFFER, 0);
    glViewport(0, 0, size.x, size.y);
    // Alpha 1 makes the whole screen count as covered for shapes with `isInside`, whose colours
    // are multiplied by the target's alpha.
    glClearColor(background.r, background.g, background.b, 1);
    glClear(GL_COLOR_BUFFER_BIT);
}

// Fills the uniforms that only the program with effects has, so that program must already be in
// use.
void DrawDevice::SetEffects(const DrawList::PlacedEffects& placed) const {
    const GraphicEffects& effects = placed.effects;
    const glm::mat2& axes = placed.place.axes;
    const Program& program = *_withEffects;
    // `axes` lead from units to pixels, and the shader needs the way back. Axes scaled to zero
    // have no inverse; the identity then keeps the shader's own inverse() and its division by a
    // column's length finite.
    program.Set("toUnits", glm::determinant(axes) == 0 ? glm::mat2(1) : glm::inverse(axes));
    program.Set("middle", placed.place.origin);
    program.Set("size", placed.size);
    program.Set("overlay", effects.overlay);
    program.Set("outline", effects.outline);
    program.Set("outlineWidth", effects.outlineWidth);
    // A corner can't be rounder than half the shorter side: a picture of 100 x 40 with radius 30
    // gets 20.
    program.Set("cornerRadius", std::min({effects.cornerRadius, placed.size.x / 2, placed.size.y / 2}));
    program.Set("saturation", effects.saturation);
    program.Set("sweep", effects.sweep);
    program.Set("dissolve", effects.dissolve);
    program.Set("shown", effects.shown);
    program.Set("pulse", effects.pulse);
}

// The area between the corners is stretched over the viewport. Its width and height must not be
// zero, as the scale divides by them.
void DrawDevice::Draw(const DrawList& list, glm::vec2 lowerLeft, glm::vec2 upperRight) {
    if (list.IsEmpty()) return;
    const Program* used = nullptr;
    // Uniforms belong to one program, so each gets the area again when it is switched to. `used`
    // starts as null in every call because the area may differ from the last call's.
    const auto use = [&](const Program& program) {
        if (used == &program) return;
        used = &program;
        glUseProgram(program.id);
        // Maps the area to GL's range from -1 to 1. With corners (0, 0) and (800, 600), x has
        // scale 0.0025 and offset -1, so 400 becomes 0 and 800 becomes 1.
        const glm::vec2 scale = 2.0f / (upperRight - lowerLeft);
        program.Set("scale", scale);
        program.Set("offset", -1.0f - lowerLeft * scale);
        program.Set("pixelsPerUnit", list.PixelsPerUnit());
    };

    // Replaces the whole buffer, whatever its size was. Draw calls already issued for an earlier
    // list still finish with the old data.
    glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(list._vertices.size() * sizeof(list._vertices[0])),
                 list._vertices.data(), GL_STREAM_DRAW);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, GLsizeiptr(list._indexes.size() * sizeof(list._indexes[0])),
                 list._indexes.data(), GL_STREAM_DRAW);

    for (std::size_t i = 0; i < list._batches.size(); ++i) {
        const DrawList::Batch& batch = list._batches[i];
        // A batch stores only its first index and ends where the next one begins. With batches at
        // 0 and 6 and 30 indexes in total, the first has 6 and the second 24.
        const std::size_t end =
            i + 1 < list._batches.size() ? list._batches[i + 1].begin : list._indexes.size();
        if (batch.effectsIndex == DrawList::None) {
            use(*_plain);
        } else {
            use(*_withEffects);
            // Needed for each such batch even if the program stays the same, since the next one
            // may refer to other effects.
            SetEffects(list._placedEffects[batch.effectsIndex]);
        }
        // Colours are premultiplied by alpha.
        glBlendFuncSeparate(batch.isInside ? GL_DST_ALPHA : GL_ONE, GL_ONE_MINUS_SRC_ALPHA,
                            batch.isInside ? GL_ZERO : GL_ONE,
                            batch.isInside ? GL_ONE : GL_ONE_MINUS_SRC_ALPHA);
        // The array texture holds a whole stack, and each vertex names its layer. That is why
        // different textures of a stack fit into one batch.
        glBindTexture(GL_TEXTURE_2D_ARRAY, batch.texture->Id());
        // The default box spans the whole range of floats, which doesn't fit into the integers of
        // glScissor(), so it switches the test off instead.
        const bool isClipped = batch.clip != ClipBox();
        isClipped ? glEnable(GL_SCISSOR_TEST) : glDisable(GL_SCISSOR_TEST);
        if (isClipped) {
            // Rounds outwards to keep pixels that are partly inside: 10.4 to 20.2 becomes 10 to
            // 21. Boxes that don't overlap intersect to a negative size, which GL would reject,
            // keeping the previous rectangle; 0 hides everything.
            const glm::ivec2 from(glm::floor(batch.clip.from)), to(glm::ceil(batch.clip.to));
            glScissor(from.x, from.y, std::max(to.x - from.x, 0), std::max(to.y - from.y, 0));
        }
        // With an index buffer bound, the last argument is an offset in bytes rather than a
        // pointer: index 6 is at byte 24.
        glDrawElements(GL_TRIANGLES, GLsizei(end - batch.begin), GL_UNSIGNED_INT,
                       reinterpret_cast<const void*>(batch.begin * sizeof(list._indexes[0])));
        ++_drawCalls;
    }
    // glClear() obeys the scissor test too, so a test left on would confine the next BeginScreen()
    // to the last clip.
    glDisable(GL_SCISSOR_TEST);
}
