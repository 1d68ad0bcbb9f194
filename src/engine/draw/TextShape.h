#pragma once

#include "engine/draw/Placement.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/TextStyle.h"

#include <limits>
#include <span>
#include <string_view>
#include <vector>

class DrawList;

// Letters set in lines, ready to be drawn around a middle. Lengths are parts of the letters' size.
class TextShape {
public:
    static constexpr float NoWrap = std::numeric_limits<float>::infinity();

    TextShape() = default;
    // Breaks lines at blanks where they would be wider than `width`, and always at line ends.
    TextShape(std::string_view text, TextAlign align, float width = NoWrap);

    // From the outermost edge of the letters to the other; the height counts from the first line's capitals
    // to the last base line.
    glm::vec2 Size() const { return _size; }

    // Where a letter stands, blanks left out. It turns and grows around this middle.
    struct Place {
        int number;  // its pose's
        glm::vec2 middle;
        float width;
    };
    std::vector<Place> Places() const;

    struct Look {
        float size = 1;
        TextOutline outline;
        TextShadow shadow;
        std::span<const LetterPose> poses;
    };
    // `placement` is the middle of the text in height; in width its left, middle or right, as it is aligned.
    void Draw(DrawList& list, const Placement& placement, const Paint& paint, const Look& look) const;

private:
    struct Letter {
        char32_t letter;
        glm::vec2 pen;
        int number;  // blanks count, too
    };

    void DrawLetters(DrawList& list, const Placement& placement, const Look& look, float growth,
                     float softness) const;

    std::vector<Letter> _letters;
    glm::vec2 _size{0};
};
