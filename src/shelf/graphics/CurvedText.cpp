/*
 * Moves and turns the letters of a text each frame, after the regular updates. Both components
 * read the letters' places from the UIText and give each letter a pose: an offset, divided by the
 * text's fitted size, and a rotation in degrees. One follows a free curve over the line's length,
 * the other a circle.
 */
#include "shelf/graphics/CurvedText.h"

#include "engine/scene/SceneObject.h"
#include "engine/ui/UIText.h"

#include <algorithm>
#include <cmath>

// Share of the line over which the slope is measured.
constexpr float SlopeReach = 0.001f;

void CurvedText::OnLateUpdate() {
    auto* const text = Object().Find<UIText>();
    if (!text) return;
    const std::vector<UIText::Letter> letters = text->Letters();
    if (letters.empty()) return;
    float from = letters[0].middle.x, to = from;
    for (const UIText::Letter& letter : letters) {
        from = std::min(from, letter.middle.x - letter.width / 2);
        to = std::max(to, letter.middle.x + letter.width / 2);
    }
    // Measured from the outer edges of the letters. The minimum avoids a division by zero.
    const float width = std::max(to - from, 1e-3f);
    const auto liftAt = [&](float part) {
        return _settings.curve.At(std::clamp(part, 0.0f, 1.0f)) * _settings.scale;
    };
    for (const UIText::Letter& letter : letters) {
        const float part = (letter.middle.x - from) / width;
        // The slope comes from the lift a little before and after the letter, over the same
        // stretch of the line in canvas units.
        const float rise = liftAt(part + SlopeReach) - liftAt(part - SlopeReach);
        text->SetLetterPose(letter.number,
                            {.offset{0, liftAt(part) / text->FittedSize()},
                             .rotation = glm::degrees(std::atan2(rise, width * 2 * SlopeReach))});
    }
}

void CircularText::OnLateUpdate() {
    auto* const text = Object().Find<UIText>();
    if (!text) return;
    // Clears the poses of the last frame, so a radius of 0 leaves the text straight.
    text->ResetLetterPoses();
    if (_radius == 0) return;
    for (const UIText::Letter& letter : text->Letters()) {
        // The distance along the line becomes an arc. At a radius of 950, a letter at x = 95 on
        // the baseline turns by 0.1 radians, about 5.7 degrees clockwise, and moves to about
        // (94.8, -4.7). A negative radius bends the line's ends upwards instead.
        const float angle = letter.middle.x / _radius, reach = _radius + letter.middle.y;
        const glm::vec2 place{reach * std::sin(angle), reach * std::cos(angle) - _radius};
        text->SetLetterPose(letter.number, {.offset = (place - letter.middle) / text->FittedSize(),
                                            .rotation = -glm::degrees(angle)});
    }
}
