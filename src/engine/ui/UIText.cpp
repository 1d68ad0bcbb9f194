/*
 * Measures, fits and draws a text in its rectangle. `Fit` chooses the font size and line breaks
 * for a given room and keeps them in `_shape` and `_fittedSize`, so drawing and the queries about
 * letters repeat this work only when the room changes or the fit was discarded. With a `maxSize`
 * the font size stays and text is cut; otherwise the font shrinks. `TextShape` measures in
 * multiples of the font size, hence the conversions on the way in and out.
 */
#include "engine/ui/UIText.h"

#include "engine/core/Strings.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/UIRect.h"

#include <algorithm>

// The factor by which wrapped text shrinks until it fits.
constexpr float ShrinkStep = 0.92f;

// The base is initialised first, so the tint is read before the settings are moved from. Text lets
// touches through.
UIText::UIText(Settings settings) : UIGraphic(settings.tint, false), _settings(std::move(settings)) {}

void UIText::SetText(std::string text) {
    if (text == _settings.text) return;
    _settings.text = std::move(text);
    ForgetFit();
}

glm::vec2 UIText::WantedSize() const {
    // A negative width means that the text has not been measured yet.
    if (_wantedSize.x >= 0) return _wantedSize;
    const glm::vec2 most = _settings.maxSize;
    const auto sizeIn = [this](float width) {
        return TextShape(_settings.text, _settings.align, width).Size() * _settings.size;
    };
    _wantedSize = sizeIn(TextShape::NoWrap);
    if (most.x > 0 && _wantedSize.x > most.x) {
        // Wrapping changes the height, so it is measured again. With a font size of 20, a limit of
        // 200 becomes a wrap width of 10.
        if (_settings.wrapWhenWidthClamped) _wantedSize = sizeIn(most.x / _settings.size);
        _wantedSize.x = most.x;
    }
    if (most.y > 0) _wantedSize.y = std::min(_wantedSize.y, most.y);
    return _wantedSize;
}

glm::vec2 UIText::Begin(const UIRect& rect) const {
    const float side = _settings.align == TextAlign::Left    ? -0.5f
                       : _settings.align == TextAlign::Right ? 0.5f
                                                             : 0;
    // The point from which the shape is laid out: the left edge, centre or right edge of the
    // rectangle, halfway up.
    return rect.Middle() + glm::vec2(side * rect.Size().x, 0);
}

std::vector<UIText::Letter> UIText::Letters() const {
    std::vector<Letter> letters;
    const auto* rect = Object().Find<UIRect>();
    if (!rect) return letters;
    // `_shape` and `_fittedSize` are only valid for this rectangle after the fit.
    Fit(rect->Size());
    for (const TextShape::Place& place : _shape.Places())
        letters.push_back(
            {place.number, Begin(*rect) + place.middle * _fittedSize, place.width * _fittedSize});
    return letters;
}

float UIText::FittedSize() const {
    if (const auto* rect = Object().Find<UIRect>()) Fit(rect->Size());
    return _fittedSize;
}

void UIText::SetLetterPose(int letter, const LetterPose& pose) {
    // Letters count from 0; those skipped over get a default pose.
    if (std::size_t(letter) >= _letterPoses.size()) _letterPoses.resize(std::size_t(letter) + 1);
    _letterPoses[std::size_t(letter)] = pose;
}

void UIText::Fit(glm::vec2 room) const {
    if (room == _fittedRoom) return;
    _fittedRoom = room;
    _fittedSize = _settings.size;
    if (_settings.maxSize != glm::vec2(0)) return FitWithDots(room);
    // The limit must not exceed the normal size, or the loop below would enlarge the text.
    const float smallest = std::min(_settings.smallestSize, _settings.size);
    while (true) {
        _shape = TextShape(_settings.text, _settings.align,
                           _settings.wraps ? room.x / _fittedSize : TextShape::NoWrap);
        const glm::vec2 needed = glm::max(_shape.Size(), glm::vec2(1e-6f)) * _fittedSize;
        // A width or height of 0 sets no limit.
        const float share = std::min(room.x > 0 ? room.x / needed.x : 1, room.y > 0 ? room.y / needed.y : 1);
        if (share >= 1 || _fittedSize <= smallest) break;
        // Unwrapped text scales evenly, so one step suffices: 300 units in a room of 200 take a
        // font size of 40 to about 26.6, and the 0.999 absorbs rounding. Wrapped lines break anew
        // at each size, so that is found by trial: 40, 36.8, 33.9 and so on. At the smallest size,
        // the text may still overflow.
        _fittedSize = std::max(_fittedSize * (_settings.wraps ? ShrinkStep : share * 0.999f), smallest);
    }
    if (_settings.wraps && _settings.align == TextAlign::Centre) EvenOutLines();
}

// Balances the lines, to avoid a last one with a single word.
void UIText::EvenOutLines() const {
    constexpr int Steps = 6;
    const float height = _shape.Size().y;
    float tooNarrow = 0, width = _shape.Size().x;
    for (int i = 0; i < Steps && height > 1; ++i) {
        // Halves the interval between a width that fails and one that works, looking for the
        // narrowest that adds no height. From a width of 10 it tries 5, then 7.5 if that was too
        // narrow. `_shape` holds the last one that worked, so a failed try costs nothing.
        const float between = (tooNarrow + width) / 2;
        TextShape narrower(_settings.text, _settings.align, between);
        if (narrower.Size().y > height || narrower.Size().x > between) {
            tooNarrow = between;
        } else {
            width = between;
            _shape = std::move(narrower);
        }
    }
}

void UIText::FitWithDots(glm::vec2 room) const {
    const bool wraps = room.x > 0 && _settings.wrapWhenWidthClamped;
    // The small excess keeps rounding from wrapping a text whose room is exactly as wide as it was
    // measured.
    const float width = wraps ? room.x / _fittedSize * 1.001f : TextShape::NoWrap;
    const char* const end = _settings.ellipsisWhenHeightClamped ? "…" : "";
    std::string text = _settings.text;
    while (true) {
        // The ending is added only once letters were dropped. Each round drops one and measures
        // again; spaces at the cut go too, so "big w" becomes "big…" and not "big …".
        _shape = TextShape(text.size() == _settings.text.size() ? text : text + end, _settings.align, width);
        const glm::vec2 size = _shape.Size() * _fittedSize;
        const bool fits = (!wraps || size.x <= room.x * 1.01f + 1) && (room.y <= 0 || size.y <= room.y + 1);
        // An empty text ends the search even in a room too low for a single line.
        if (fits || text.empty()) return;
        DropLastLetter(text);
        while (text.ends_with(' ')) text.pop_back();
    }
}

void UIText::Draw(DrawList& list, const UIRect& rect, const Paint& paint) const {
    if (_settings.text.empty()) return;
    Fit(rect.Size());
    const Placement place = list.PlacementOf(Object()).Moved(Begin(rect));
    _shape.Draw(list, place, paint, {_fittedSize, _settings.outline, _settings.shadow, _letterPoses});
}

void UIText::CopyLook(SceneObject& copy) const {
    Settings settings = _settings;
    settings.tint = Tint();
    auto& text = copy.Add<UIText>(settings);
    text.SetEffects(GetEffects());
    // The poses are not part of the settings and have to be copied separately; the copy then finds
    // its own fit.
    text._letterPoses = _letterPoses;
}
