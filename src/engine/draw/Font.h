#pragma once

#include "engine/draw/ArtAtlas.h"

#include <memory>
#include <unordered_map>

#include <glm/vec2.hpp>

// The game's typeface. Lengths are relative to the font size.
class Font {
public:
    // `lowerLeft` and `upperRight` are the corners of `area`, relative to the pen on the baseline.
    struct Glyph {
        TextureArea area;  // no texture for blanks
        glm::vec2 lowerLeft{0}, upperRight{0};
        float advance = 0;
    };
    // How far outlines are expanded, which makes the typeface bolder.
    static constexpr float Thickening = 1.0f / 30;

    static Font& Get();

    Font();
    ~Font();

    // Without a window glyphs have no texture; during an ArtAtlas::Foresight they may have only their
    // advance.
    const Glyph& GlyphOf(char32_t letter);
    // Renders one glyph ahead of its use: first those met during an ArtAtlas::Foresight, then common letters.
    // Called in every frame, but a no-op while a finger is active.
    void PrepareNext();
    float Kerning(char32_t left, char32_t right) const;
    float CapHeight() const { return _capHeight; }
    float LineHeight() const { return _lineHeight; }

private:
    struct Face;

    std::unique_ptr<Face> _face;
    std::unordered_map<char32_t, Glyph> _glyphs;
    std::unordered_map<char32_t, Glyph> _upcoming;  // queued by a Foresight; only their advance is set
    std::size_t _everydayLetters = 0;               // how many of them are prepared
    Subscription _forgetting;
    float _capHeight = 0.7f, _lineHeight = 1.25f;
};
