#pragma once

#include "engine/draw/DrawList.h"

#include <memory>

#include <glm/vec2.hpp>
#include <glm/vec3.hpp>

// Renders draw lists with OpenGL ES.
class DrawDevice {
public:
    DrawDevice();
    ~DrawDevice();

    // Makes the screen the render target and clears it.
    void BeginScreen(glm::ivec2 size, glm::vec3 background);

    // Draws to the current render target, with `lowerLeft` and `upperRight` in its corners.
    void Draw(const DrawList& list, glm::vec2 lowerLeft, glm::vec2 upperRight);

    // Draw calls since BeginScreen.
    int DrawCalls() const { return _drawCalls; }

private:
    struct Program;

    void SetEffects(const DrawList::PlacedEffects& placed) const;

    std::unique_ptr<Program> _plain, _withEffects;
    unsigned _arrays = 0;
    unsigned _vertices = 0, _indexes = 0;
    int _drawCalls = 0;
};
