#pragma once

#include "engine/draw/ArtAtlas.h"

#include <memory>
#include <unordered_map>

#include <glm/vec2.hpp>

// The game's typeface. Lengths are parts of the letters' size; letters are as heavy as the look wants them.
class Font {
public:
    // `area` lies between two corners that count from the pen on the base line.
    struct Glyph {
        TextureArea area;  // without texture for a blank
        glm::vec2 lowerLeft{0}, upperRight{0};
        float advance = 0;
    };
    // How far the edge of every letter is moved outwards.
    static constexpr float Thickening = 1.0f / 30;

    static Font& Get();

    Font();
    ~Font();

    // Without a window glyphs have no pictures, but all measures.
    const Glyph& GlyphOf(char32_t letter);
    // Draws one of the letters that an ArtAtlas::Foresight has met, or that any text may show. Once in an
    // idle frame.
    void PrepareNext();
    float Kerning(char32_t left, char32_t right) const;
    float CapHeight() const { return _capHeight; }
    float LineHeight() const { return _lineHeight; }

private:
    struct Face;

    std::unique_ptr<Face> _face;
    std::unordered_map<char32_t, Glyph> _glyphs;
    std::unordered_map<char32_t, Glyph> _upcoming;  // foreseen: only their width is known
    std::size_t _everydayLetters = 0;               // so many have been prepared
    Subscription _forgetting;
    float _capHeight = 0.7f, _lineHeight = 1.25f;
};
