#include "engine/draw/ArtAtlas.h"

#include "engine/core/Log.h"
#include "engine/core/ProcessWide.h"
#include "engine/device/Input.h"
#include "engine/device/Resources.h"
#include "engine/draw/Art.h"
#include "engine/draw/Pixels.h"
#include "engine/draw/TexturePacker.h"
#include "engine/draw/Window.h"

#include <fmt/format.h>
#include <nlohmann/json.hpp>

#include <algorithm>
#include <chrono>
#include <deque>
#include <future>

constexpr int PageSize = 2048;
// What is larger gets a texture of its own: so the small pictures lie together and are drawn together.
constexpr int LargestOnPage = PageSize / 4;
// Past this, 128 MB, everything is drawn anew in the sizes that are still in use.
constexpr int MostPixels = 8 * PageSize * PageSize;
// Around each picture its outermost pixels are repeated, so that neighbours neither shine in nor leave seams.
constexpr int Margin = 1;

constexpr float SmallestScale = 0.125f;
// Sizes this close to each other share their pixels.
constexpr float SameScale = 0.002f;
// What is drawn for a size may be this much too small before it shows in motion. It is never too large: a
// view that grows out of nothing would have all its art drawn again and again on the way.
constexpr float MostEnlarged = 1.25f;
// On a new board nearly all art wants another size. The frame would stutter if all got it at once.
constexpr int MostWishesInAFrame = 2;

struct ArtAtlas::Page {
    explicit Page(glm::ivec2 size) : texture(size), packer(size) {}

    Texture texture;
    TexturePacker packer;
};

// Ready for the graphics chip, its outermost pixels repeated.
struct ArtAtlas::Picture {
    Pixels pixels;
    glm::vec2 used{0};  // that much of the size is the art; the rest only fills the last row and column
    glm::vec4 filled{0};
    float scale = 0;
    bool isPlain = false;

    Picture(const Pixels& contents, glm::vec2 used);
    static Picture Of(const Art& art, float scale);
};

// What is still to be drawn, and the first of it under way.
struct ArtAtlas::Preparation {
    struct Upcoming {
        Art* art;
        float scale;
    };
    std::deque<Upcoming> upcoming;
    std::future<Picture> next;
};

ArtAtlas& ArtAtlas::Get() {
    static ProcessWide<ArtAtlas> atlas;
    return *atlas;
}

ArtAtlas::ArtAtlas() : _preparation(std::make_unique<Preparation>()) {
    const auto borders = nlohmann::json::parse(Resources::ReadText("art/borders").value_or("{}"));
    for (const auto& [name, border] : borders.items())
        _borders[name] = {border[0], border[1], border[2], border[3]};
}

ArtAtlas::~ArtAtlas() = default;

Art* ArtAtlas::Find(std::string_view name) {
    const bool isNew = !_art.contains(std::string(name));
    Art* const art = TryFind(name);
    if (!art && isNew) Log::Error("[ArtAtlas] There is no art named \"{}\"", name);
    return art;
}

Art* ArtAtlas::TryFind(std::string_view name) {
    const auto [found, isNew] = _art.try_emplace(std::string(name));
    if (!isNew) return found->second.get();
    for (const std::string_view extension : {".svg", ".png"}) {
        const auto file = Resources::ReadText(fmt::format("art/{}{}", name, extension));
        if (!file) continue;
        found->second = std::make_unique<Art>(found->first, *file, extension == ".svg");
        if (const auto border = _borders.find(found->first); border != _borders.end())
            found->second->border = border->second;
        return found->second.get();
    }
    return nullptr;
}

void ArtAtlas::BeginFrame() {
    ++_frame;
    _wishesGranted = 0;
    if (_pixels > MostPixels) Clear();
    PrepareNext();
}

const TextureArea& ArtAtlas::WhiteArea() {
    if (!_white.texture) _white = Store(Pixels{{2, 2}, std::vector<Pixels::Pixel>(4, {255, 255, 255, 255})});
    return _white;
}

void ArtAtlas::Clear() {
    for (const auto& [name, art] : _art)
        if (art) {
            art->drawn.clear();
            art->isPlain = false;
        }
    _pages.clear();
    _pixels = 0;
    _white = {};
    ++_version;
}

bool ArtAtlas::GrantsWishes() {
    return Input::Get().Touches().empty();
}

TextureArea ArtAtlas::AreaFor(const Sprite& sprite, float scale) {
    if (!sprite) return WhiteArea();
    Art& art = *sprite._art;
    if (art.isPlain) return art.drawn.front().area;
    scale = std::clamp(scale, SmallestScale, art.MostScale());

    const auto distance = [scale](const Art::Drawn& drawn) { return std::abs(drawn.scale - scale); };
    const Art::Drawn* nearest = nullptr;
    for (const Art::Drawn& drawn : art.drawn) {
        if (distance(drawn) <= scale * SameScale) return drawn.area;
        if (drawn.scale * MostEnlarged >= scale && (!nearest || distance(drawn) < distance(*nearest)))
            nearest = &drawn;
    }
    if (IsForeseeing()) {
        Prepare(sprite, scale);
        return nearest ? nearest->area : WhiteArea();
    }
    if (!nearest) return DrawArt(art, scale);
    ++_loans;
    if (!GrantsWishes()) return nearest->area;

    std::erase_if(art.wishes, [this](const Art::Wish& wish) { return wish.frame + 1 < _frame; });
    const auto wish = std::find_if(art.wishes.begin(), art.wishes.end(),
                                   [scale](const Art::Wish& wish) { return wish.scale == scale; });
    if (wish == art.wishes.end()) {
        art.wishes.push_back({scale, _frame});
    } else if (wish->frame < _frame && _wishesGranted < MostWishesInAFrame) {
        ++_wishesGranted;
        art.wishes.erase(wish);
        return DrawArt(art, scale);
    } else {
        wish->frame = _frame;
    }
    return nearest->area;
}

// With a pixel more around it, which the smoothing of edges needs.
static glm::vec4 FilledPart(const Pixels& pixels, glm::vec2 used) {
    glm::ivec2 from = pixels.size, to{0};
    for (int y = 0; y < pixels.size.y; ++y)
        for (int x = 0; x < pixels.size.x; ++x)
            if (pixels.At(x, y)[3] != 0) {
                from = glm::min(from, glm::ivec2(x, y));
                to = glm::max(to, glm::ivec2(x, y) + 1);
            }
    if (to.x == 0) return glm::vec4(0);
    const glm::vec2 begin = glm::max(glm::vec2(from - 1) / used, glm::vec2(0));
    const glm::vec2 end = glm::min(glm::vec2(to + 1) / used, glm::vec2(1));
    return {begin, end};
}

ArtAtlas::Picture::Picture(const Pixels& contents, glm::vec2 usedSize)
    : pixels{contents.size + 2 * Margin, {}}, used(usedSize), filled(FilledPart(contents, usedSize)) {
    pixels.data.reserve(std::size_t(pixels.size.x) * std::size_t(pixels.size.y));
    for (int y = -Margin; y < contents.size.y + Margin; ++y)
        for (int x = -Margin; x < contents.size.x + Margin; ++x)
            pixels.data.push_back(
                contents.At(std::clamp(x, 0, contents.size.x - 1), std::clamp(y, 0, contents.size.y - 1)));
}

ArtAtlas::Picture ArtAtlas::Picture::Of(const Art& art, float scale) {
    float drawnScale = scale;
    Pixels pixels;
    // Vector art of one colour is often stretched across the screen and needs no pixels for that.
    if (art.isVector && std::max(art.size.x, art.size.y) * scale > 256) {
        drawnScale = 16 / std::max(art.size.x, art.size.y);
        pixels = art.Draw(drawnScale);
    }
    if (pixels.data.empty() || !pixels.IsPlain()) pixels = art.Draw(drawnScale = scale);
    Picture picture(pixels, art.size * drawnScale);
    picture.scale = scale;
    picture.isPlain = pixels.IsPlain();
    return picture;
}

TextureArea ArtAtlas::DrawArt(Art& art, float scale) {
    return Keep(art, Picture::Of(art, scale));
}

TextureArea ArtAtlas::Keep(Art& art, const Picture& picture) {
    art.isPlain = picture.isPlain;
    const TextureArea area = Store(picture);
    art.drawn.push_back({picture.scale, area});
    return area;
}

TextureArea ArtAtlas::Store(const Pixels& pixels) {
    return Store(Picture(pixels, pixels.size));
}

TextureArea ArtAtlas::Store(const Picture& picture) {
    const glm::ivec2 room = picture.pixels.size;
    const bool isLarge = std::max(room.x, room.y) > LargestOnPage;
    Page* page = nullptr;
    std::optional<glm::ivec2> corner;
    for (std::size_t i = 0; !isLarge && !corner && i < _pages.size(); ++i) {
        page = _pages[i].get();
        corner = page->packer.Place(room);
    }
    if (!corner) {
        const glm::ivec2 size = isLarge ? room : glm::ivec2(PageSize);
        _pixels += size.x * size.y;
        page = _pages.emplace_back(std::make_unique<Page>(size)).get();
        corner = page->packer.Place(room);
    }
    page->texture.Write(*corner, room, picture.pixels.data.data());

    const glm::vec2 whole = page->texture.Size(), from = *corner + Margin;
    return {&page->texture, from / whole, (from + picture.used) / whole, picture.filled};
}

void ArtAtlas::Prepare(const Sprite& sprite, float scale) {
    if (!sprite || sprite._art->isPlain) return;
    Art& art = *sprite._art;
    scale = std::clamp(scale, SmallestScale, art.MostScale());
    const auto isSame = [scale](float other) { return std::abs(other - scale) <= scale * SameScale; };
    if (std::ranges::any_of(art.drawn, isSame, &Art::Drawn::scale)) return;
    auto& upcoming = _preparation->upcoming;
    if (std::ranges::none_of(upcoming,
                             [&](const auto& other) { return other.art == &art && isSame(other.scale); }))
        upcoming.push_back({&art, scale});
}

bool ArtAtlas::IsPreparing() const {
    return !_preparation->upcoming.empty();
}

void ArtAtlas::PrepareNext() {
    if (!IsPreparing()) return;
    auto& [upcoming, drawing] = *_preparation;
    const auto next = upcoming.front();
    if (!drawing.valid()) {
        drawing = std::async(std::launch::async, [next] { return Picture::Of(*next.art, next.scale); });
        return;
    }
    if (!GrantsWishes() || drawing.wait_for(std::chrono::seconds(0)) != std::future_status::ready) return;
    upcoming.pop_front();
    const Picture picture = drawing.get();
    // Somebody may have been faster and shown it.
    if (!next.art->isPlain &&
        std::ranges::find(next.art->drawn, next.scale, &Art::Drawn::scale) == next.art->drawn.end())
        Keep(*next.art, picture);
}
