#pragma once

#include "engine/draw/DrawList.h"

#include <memory>

#include <glm/vec2.hpp>
#include <glm/vec3.hpp>

// Hands draw lists to the graphics chip.
class DrawDevice {
public:
    DrawDevice();
    ~DrawDevice();

    // The screen, cleared, is what is drawn on from now on.
    void BeginScreen(glm::ivec2 size, glm::vec3 background);

    // Draws on what was begun last, so that `lowerLeft` and `upperRight` lie in its corners.
    void Draw(const DrawList& list, glm::vec2 lowerLeft, glm::vec2 upperRight);

    // Draw calls since BeginScreen.
    int DrawCalls() const { return _drawCalls; }

private:
    struct Program;

    void SetEffects(const DrawList::Undergone& undergone) const;

    std::unique_ptr<Program> _plain, _withEffects;
    unsigned _arrays = 0;
    unsigned _vertices = 0, _indexes = 0;
    int _drawCalls = 0;
};
