#pragma once

#include "engine/draw/Placement.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/TextStyle.h"

#include <limits>
#include <span>
#include <string_view>
#include <vector>

class DrawList;

// Text laid out in lines, ready to be drawn. Lengths are relative to the font size.
class TextShape {
public:
    static constexpr float NoWrap = std::numeric_limits<float>::infinity();

    TextShape() = default;
    // Wraps at blanks where a line would exceed `width`, and at every line end in the text.
    TextShape(std::string_view text, TextAlign align, float width = NoWrap);

    // The width of the widest line, and the height from the first line's capitals to the last baseline.
    glm::vec2 Size() const { return _size; }

    // The position of a visible letter, which LetterPose rotates and scales around `middle`.
    struct Place {
        int number;  // index of its LetterPose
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
    // `placement` is the middle of the text's height, and its left edge, centre or right edge as aligned.
    void Draw(DrawList& list, const Placement& placement, const Paint& paint, const Look& look) const;

private:
    struct Letter {
        char32_t letter;
        glm::vec2 pen;
        int number;  // index of its LetterPose; blanks and line ends count, too
    };

    void DrawLetters(DrawList& list, const Placement& placement, const Look& look, float growth,
                     float softness) const;

    std::vector<Letter> _letters;
    glm::vec2 _size{0};
};
