/*
 * Lays out text once and draws it any number of times. The constructor decodes UTF-8, breaks lines
 * and leaves a pen position for each letter in units of the font, centred vertically around the
 * origin. Draw() then makes up to three passes over these letters, for shadow, outline and face,
 * and each pass applies the text size and the poses of single letters.
 */
#include "engine/draw/TextShape.h"

#include "engine/draw/DrawList.h"
#include "engine/draw/Font.h"

#include <algorithm>
#include <cmath>

// Removes and returns the first UTF-8 character. A stray byte or a cut-off character yields U+FFFD.
static char32_t TakeLetter(std::string_view& text) {
    // `text` must not be empty. The first byte alone decides the length: 0xC3 announces 2 bytes.
    const auto first = static_cast<unsigned char>(text.front());
    const std::size_t length = first < 0xC0 ? 1 : first < 0xE0 ? 2 : first < 0xF0 ? 3 : 4;
    if (length == 1 || length > text.size()) {
        text.remove_prefix(1);
        return first < 0x80 ? first : U'\uFFFD';
    }
    // The mask drops the length bits. For C3 A9 it is 0x1F, which leaves 3, and the next byte
    // makes it 0xE9.
    char32_t letter = first & (0x7F >> length);
    for (std::size_t i = 1; i < length; ++i)
        letter = letter << 6 | (static_cast<unsigned char>(text[i]) & 0x3F);
    text.remove_prefix(length);
    return letter;
}

TextShape::TextShape(std::string_view text, TextAlign align, float width) {
    Font& font = Font::Get();
    std::vector<float> widths;  // of finished lines
    float pen = 0, widthAtBlank = 0;
    std::size_t afterBlank = 0;  // index after the line's last blank; 0: none
    char32_t previous = 0;
    int letterCount = 0;
    while (!text.empty()) {
        const char32_t letter = TakeLetter(text);
        // Line breaks are counted too, though they add no letter, so numbers match characters of
        // the text rather than indices into `_letters`.
        const int number = letterCount++;
        if (letter == U'\n') {
            widths.push_back(pen);
            pen = 0;
            afterBlank = 0;
            previous = 0;
            continue;
        }
        if (previous) pen += font.Kerning(previous, letter);
        const float start = pen;
        pen += font.GlyphOf(letter).advance;
        // Until the lines are aligned below, pen.y holds the index of the line.
        _letters.push_back({letter, {start, float(widths.size())}, number});
        previous = letter;
        if (letter == U' ') {
            // The width before the blank, so that a blank at which a line breaks doesn't count for
            // alignment.
            widthAtBlank = start;
            afterBlank = _letters.size();
        } else if (pen > width && afterBlank > 0) {
            // Moves the word after the last blank to a new line. With advances of 2 and a width of
            // 12, "aaa bbb" gets too wide at the last b: the first line ends with width 6, and the
            // word shifts by 8 to begin at 0. The finished width is stored first, as the number of
            // widths is the index of the new line. A word without a blank before it in its line
            // stays whole and sticks out.
            widths.push_back(widthAtBlank);
            const float shift = _letters[afterBlank].pen.x;
            for (std::size_t i = afterBlank; i < _letters.size(); ++i) {
                _letters[i].pen.x -= shift;
                _letters[i].pen.y = float(widths.size());
            }
            pen -= shift;
            afterBlank = 0;
        }
    }
    // Added even for empty text, so there is always a widest line.
    widths.push_back(pen);

    _size.x = *std::ranges::max_element(widths);
    _size.y = font.CapHeight() + font.LineHeight() * float(widths.size() - 1);
    const float share = align == TextAlign::Left ? 0 : align == TextAlign::Right ? 1 : 0.5f;
    for (Letter& letter : _letters) {
        // Read before the pen is overwritten. The first line's capitals touch the top of the
        // block, and the last baseline lies at its bottom, at minus half the height.
        const auto line = std::size_t(letter.pen.y);
        letter.pen = {letter.pen.x - widths[line] * share,
                      _size.y / 2 - font.CapHeight() - font.LineHeight() * float(line)};
    }
}

static glm::vec2 MiddleOf(const Font::Glyph& glyph) {
    return {glyph.advance / 2, Font::Get().CapHeight() / 2};
}

// Gives the middle of each letter that has an extent, in font units, before the text size is
// applied.
std::vector<TextShape::Place> TextShape::Places() const {
    std::vector<Place> places;
    for (const Letter& letter : _letters) {
        const Font::Glyph& glyph = Font::Get().GlyphOf(letter.letter);
        if (glyph.upperRight != glm::vec2(0))
            places.push_back({letter.number, letter.pen + MiddleOf(glyph), glyph.advance});
    }
    return places;
}

// Letters have a single colour, so grey and flash are applied here instead of in the shader.
static Color Shaded(const Color& color, const Effects& effects) {
    const Color grey(glm::vec3(0.3f * color.r + 0.59f * color.g + 0.11f * color.b), color.a);
    // Flash comes after grey, so a flash of 1 is white whatever the grey. Both keep the alpha.
    return Mix(Mix(color, grey, effects.grey), WithAlpha(White, color.a), effects.flash);
}

void TextShape::Draw(DrawList& list, const Placement& placement, const Paint& paint, const Look& look) const {
    const auto draw = [&](const Color& color, glm::vec2 offset, float growth, float softness) {
        Paint own = paint;
        own.tint = Shaded(color, paint.effects);
        list.SetPaint(own);
        // The offset is scaled by the text size, so a shadow keeps its relative distance at any
        // size.
        DrawLetters(list, placement.Moved(offset * look.size), look, Font::Thickening + growth, softness);
    };
    const float opacity = paint.tint.a;
    const auto faded = [opacity](const Color& color) { return WithAlpha(color, color.a * opacity); };
    if (look.shadow.color.a > 0)
        draw(faded(look.shadow.color), look.shadow.offset, look.outline.width, look.shadow.softness);
    if (look.outline.color.a > 0 && look.outline.width > 0)
        draw(faded(look.outline.color), {}, look.outline.width, 0);
    // Drawn last to lie on top. The tint already contains the opacity, which the other two colours
    // get from `faded`.
    draw(paint.tint, {}, 0, 0);
}

void TextShape::DrawLetters(DrawList& list, const Placement& placement, const Look& look, float growth,
                            float softness) const {
    Font& font = Font::Get();
    const Placement line{placement.axes * look.size, placement.origin};
    for (const Letter& letter : _letters) {
        const Font::Glyph& glyph = font.GlyphOf(letter.letter);
        if (!glyph.area.texture) continue;
        Placement place = line.Moved(letter.pen);
        float opacity = 1;
        // There may be fewer poses than letters; the remaining letters are drawn as laid out.
        if (std::size_t(letter.number) < look.poses.size()) {
            const LetterPose& pose = look.poses[std::size_t(letter.number)];
            const glm::vec2 middle = MiddleOf(glyph);
            const float angle = glm::radians(pose.rotation);
            const glm::vec2 along = glm::vec2(std::cos(angle), std::sin(angle)) * pose.scale;
            const glm::mat2 turn{along, {-along.y, along.x}};
            // Turns and scales around the letter's middle instead of its pen: the middle itself
            // maps to middle + offset, since turn * middle cancels out.
            place = place * Placement{turn, middle + pose.offset - turn * middle};
            opacity = pose.opacity;
        }
        list.AddGlyph(glyph.area,
                      {place.At({glyph.lowerLeft.x, glyph.upperRight.y}), place.At(glyph.upperRight),
                       place.At({glyph.upperRight.x, glyph.lowerLeft.y}), place.At(glyph.lowerLeft)},
                      growth, softness, opacity);
    }
}
