/*
 * Loads glyphs with FreeType and keeps them as distance fields in the art atlas. GlyphOf()
 * measures and renders a letter on first use, then answers from `_glyphs`; while the atlas is
 * foreseeing, it only measures and queues the letter, and PrepareNext() later works through that
 * queue one by one. Metrics are relative to the font size, so callers can scale them freely.
 */
#include "engine/draw/Font.h"

#include "engine/core/Log.h"
#include "engine/core/ProcessWide.h"
#include "engine/device/Resources.h"
#include "engine/draw/DistanceField.h"
#include "engine/draw/Pixels.h"
#include "engine/draw/Window.h"

#include <ft2build.h>
#include FT_FREETYPE_H

#include <filesystem>
#include <stdexcept>
#include <string_view>
#include <vector>

// A copy among the game's resources takes precedence over the system's.
constexpr const char* OwnFile = "fonts/Quicksand-Bold.ttf";
constexpr const char* SystemFile = "/usr/share/fonts/truetype/quicksand/Quicksand-Bold.ttf";

// Font size and reach of the glyphs' distance fields, in texels. The fragment shader has them as GlyphPixels
// and GlyphSpread (2 * Reach / GlyphSize).
constexpr int GlyphSize = 96;
constexpr int Reach = 18;
// Distances are measured on glyphs rendered this many times larger.
constexpr int Detail = 3;
// 96 * 3 = 288 pixels per font size.
constexpr int DrawnSize = GlyphSize * Detail;

// Digits first: counters change while they are visible.
constexpr std::string_view EverydayLetters =
    "0123456789/:X+%abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWYZ.,!?-";

struct Font::Face {
    FT_Library library = nullptr;
    FT_Face face = nullptr;

    Face() {
        FT_Init_FreeType(&library);
        const auto own = Resources::PathOf(OwnFile);
        const std::string file = std::filesystem::exists(own) ? own.string() : SystemFile;
        if (FT_New_Face(library, file.c_str(), 0, &face) != 0)
            throw std::runtime_error("The typeface is missing: " + file);
        FT_Set_Pixel_Sizes(face, 0, DrawnSize);
    }
    // Closes the face as well, since FreeType releases a library's faces with it.
    ~Face() { FT_Done_FreeType(library); }
};

Font& Font::Get() {
    static ProcessWide<Font> font;
    return *font;
}

Font::Font() : _face(std::make_unique<Face>()) {
    // FreeType counts in 1/64 pixel here, so dividing by 64 and by the drawn size gives font
    // sizes.
    _lineHeight = float(_face->face->size->metrics.height) / 64 / DrawnSize;
    if (FT_Load_Char(_face->face, 'H', FT_LOAD_NO_HINTING) == 0)
        _capHeight = float(_face->face->glyph->metrics.horiBearingY) / 64 / DrawnSize;
    // Glyphs hold pointers to atlas textures. Dropping those of a forgotten texture makes
    // GlyphOf() render them again instead of using a stale area.
    _forgetting = ArtAtlas::Get().OnForgotten.Subscribe([this](const Texture& texture) {
        std::erase_if(_glyphs, [&](const auto& glyph) { return glyph.second.area.texture == &texture; });
    });
}

// Defined here because destroying `_face` needs the complete Face.
Font::~Font() = default;

const Font::Glyph& Font::GlyphOf(char32_t letter) {
    const auto found = _glyphs.find(letter);
    const bool isThere = found != _glyphs.end();
    // A glyph measured without a window has corners but no texture, and is made again once a
    // window is open. Corners at zero mean there is nothing to draw, as for a space.
    const bool lacksPicture = isThere && !found->second.area.texture &&
                              found->second.upperRight != glm::vec2(0) && Window::IsOpen();
    if (isThere && !lacksPicture) {
        if (found->second.area.texture) ArtAtlas::Get().Use(found->second.area);
        return found->second;
    }

    const FT_Face face = _face->face;
    if (ArtAtlas::Get().IsForeseeing()) {
        const auto [foreseen, isNew] = _upcoming.try_emplace(letter);
        // Measures a queued letter only once, without rendering it. This advance is in 1/65536
        // pixel: 144 pixels of 288 give 0.5.
        if (isNew && FT_Load_Char(face, letter, FT_LOAD_NO_HINTING) == 0)
            foreseen->second.advance = float(face->glyph->linearHoriAdvance) / 65536 / DrawnSize;
        return foreseen->second;
    }
    // Stored before the steps that can fail, so a letter without a picture has an entry too.
    Glyph& glyph = _glyphs[letter];
    if (FT_Get_Char_Index(face, letter) == 0)
        Log::Warning("[Font] The typeface has no glyph for U+{:04X}", unsigned(letter));
    if (FT_Load_Char(face, letter, FT_LOAD_NO_HINTING) != 0) return glyph;
    glyph.advance = float(face->glyph->linearHoriAdvance) / 65536 / DrawnSize;
    // A space has no outline, but keeps its advance.
    if (face->glyph->outline.n_points == 0 || FT_Render_Glyph(face->glyph, FT_RENDER_MODE_NORMAL) != 0)
        return glyph;

    const FT_Bitmap& bitmap = face->glyph->bitmap;
    const DistanceField field({bitmap.buffer, bitmap.width * bitmap.rows}, {bitmap.width, bitmap.rows},
                              Detail, Reach);
    // From drawn pixels to texels, then out by the field's margin. A bitmap at left 9, top 210
    // gives (3, 70), then (-15, 88). With 210 rows the field is 106 high, so the quad's lower edge
    // is at -18 / 96, below the baseline.
    const glm::vec2 upperLeft = glm::vec2(face->glyph->bitmap_left, face->glyph->bitmap_top) / float(Detail) +
                                glm::vec2(-Reach, Reach);
    glyph.lowerLeft = (upperLeft - glm::vec2(0, field.size.y)) / float(GlyphSize);
    glyph.upperRight = (upperLeft + glm::vec2(field.size.x, 0)) / float(GlyphSize);
    if (!Window::IsOpen()) return glyph;

    // One channel would do, but in the art's format letters and sprites share textures and draw calls.
    Pixels pixels{.size = field.size, .data = {}};
    // The shader reads letters from the red channel alone.
    for (const std::uint8_t distance : field.distances)
        pixels.data.push_back({distance, distance, distance, distance});
    glyph.area = ArtAtlas::Get().Store(pixels);
    return glyph;
}

void Font::PrepareNext() {
    if (!ArtAtlas::MayRedraw()) return;
    if (!_upcoming.empty()) {
        // Copied first, as erasing the entry destroys its key. GlyphOf() is called for what it
        // stores, not for its result.
        const char32_t letter = _upcoming.begin()->first;
        _upcoming.erase(letter);
        GlyphOf(letter);
    } else if (_everydayLetters < EverydayLetters.size()) {
        GlyphOf(char32_t(EverydayLetters[_everydayLetters++]));
    }
}

float Font::Kerning(char32_t left, char32_t right) const {
    const FT_Face face = _face->face;
    // Starts at zero, so a failed lookup means no kerning. An offset of -576 is -9 pixels, or
    // -0.03125 font sizes.
    FT_Vector kerning{};
    FT_Get_Kerning(face, FT_Get_Char_Index(face, left), FT_Get_Char_Index(face, right), FT_KERNING_UNFITTED,
                   &kerning);
    return float(kerning.x) / 64 / DrawnSize;
}
