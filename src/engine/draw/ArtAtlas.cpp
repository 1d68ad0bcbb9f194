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

#ifdef __GLIBC__
#include <malloc.h>
#endif

#include <algorithm>
#include <chrono>
#include <deque>
#include <future>

constexpr int PageSize = 1024;
// They lie on one stack, which grows by so many at a time.
constexpr int MorePages = 4;
// What is larger gets a texture of its own: so the small pictures lie together and are drawn together.
constexpr int LargestOnPage = PageSize / 3;
// Past so many screens full, the pages go that nobody has drawn from for longest. For 1080 x 2340 pixels it
// is 110 MB: so much do a level, its end, home and what is one tap away from there need together.
constexpr int MostScreens = 11;
constexpr int LeastPixels = 12 * PageSize * PageSize;  // letters and some art are as large on any screen
// Around each picture its outermost pixels are repeated, so that neighbours neither shine in nor leave seams.
constexpr int Margin = 1;

constexpr float SmallestScale = 0.125f;
// Art of so many pixels a side is drawn in half a millisecond, so any frame has time for it.
constexpr float QuickSide = 96;
// Sizes this close to each other share their pixels.
constexpr float SameScale = 0.002f;
// What is drawn for a size may be this much too small before it shows in motion. It is never too large.
constexpr float MostEnlarged = 1.5f;
// So many pictures are drawn on the side at a time.
constexpr std::size_t MostUnderWay = 2;
// Of large art the graphics chip gets so many pixels a frame.
constexpr int MostWritten = 1 << 18;

// Nothing of it is to be seen.
static TextureArea Clear(TextureArea area) {
    area.filled = glm::vec4(0);
    return area;
}

static bool IsSame(float scale, float other) {
    return std::abs(other - scale) <= scale * SameScale;
}

struct ArtAtlas::Page : Texture {
    explicit Page(glm::ivec2 size) : Texture(size), packer(size) {}
    explicit Page(std::shared_ptr<TextureStack> stack) : Texture(std::move(stack)), packer(Size()) {}

    TexturePacker packer;
    mutable std::uint64_t lastUse = 0;  // the frame
};

// Ready for the graphics chip, its outermost pixels repeated.
struct ArtAtlas::Picture {
    Pixels pixels;
    bool isLarge = false;   // with a texture of its own
    glm::ivec2 skipped{0};  // so many clear columns and rows come before the pixels
    glm::vec2 used{0};      // that much of the size is the art; the rest only fills the last row and column
    glm::vec4 filled{0};
    float scale = 0;
    bool isPlain = false;
    std::string fault{};  // why there is nothing to see

    Picture(const Pixels& contents, glm::vec2 used);
    static Picture Of(const Art& art, float scale);
};

struct ArtAtlas::Preparation {
    struct Order {
        Art* art;
        float scale;
        std::future<Picture> drawing{};  // once it is under way
        std::optional<Picture> picture{};
        std::unique_ptr<Page> page{};  // of large art, which the graphics chip gets over several frames
        int rows = 0;                  // that it has

        bool IsFor(const Art& other, float otherScale) const {
            return art == &other && IsSame(scale, otherScale);
        }
        bool IsDrawn() const {
            return picture || drawing.wait_for(std::chrono::seconds(0)) == std::future_status::ready;
        }
        Picture& Await() {
            if (!picture) picture = drawing.get();
            return *picture;
        }
        // True when all of it is there.
        bool WriteSome() {
            const glm::ivec2 size = picture->pixels.size;
            const int count = std::min(MostWritten / size.x + 1, size.y - rows);
            page->Write({0, rows}, {size.x, count}, &picture->pixels.At(0, rows));
            return (rows += count) == size.y;
        }
    };
    std::deque<Order> upcoming;
    std::vector<Order> underWay;
};

ArtAtlas& ArtAtlas::Get() {
    static ProcessWide<ArtAtlas> atlas;
    return *atlas;
}

ArtAtlas::ArtAtlas() : _preparation(std::make_unique<Preparation>()) {
#ifdef __GLIBC__
    // Otherwise each thread that has drawn large art keeps the memory for it.
    mallopt(M_MMAP_THRESHOLD, 1 << 22);
    mallopt(M_TRIM_THRESHOLD, 1 << 22);
#endif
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
    MakeRoom();
    PrepareNext();
}

const TextureArea& ArtAtlas::WhiteArea() {
    if (!_white.texture) _white = Store(Pixels{{2, 2}, std::vector<Pixels::Pixel>(4, {255, 255, 255, 255})});
    return Use(_white);
}

const TextureArea& ArtAtlas::Use(const TextureArea& area) {
    static_cast<const Page*>(area.texture)->lastUse = _frame;
    return area;
}

void ArtAtlas::MakeRoom() {
    const glm::ivec2 screen = Window::Get().Size();
    while (_pixels > std::max(MostScreens * screen.x * screen.y, LeastPixels)) {
        const auto oldest =
            std::ranges::min_element(_pages, {}, [](const auto& page) { return page->lastUse; });
        if ((*oldest)->lastUse + 1 >= _frame) return;  // all of them are seen
        Forget(**oldest);
        _pixels -= (*oldest)->Size().x * (*oldest)->Size().y;
        _pages.erase(oldest);
    }
}

void ArtAtlas::Forget(const Texture& texture) {
    for (const auto& [name, art] : _art) {
        if (!art) continue;
        std::erase_if(art->drawn, [&](const Art::Drawn& drawn) { return drawn.area.texture == &texture; });
        art->isPlain &= !art->drawn.empty();
    }
    if (_white.texture == &texture) _white = {};
    OnForgotten(texture);
}

bool ArtAtlas::GrantsWishes() {
    return Input::Get().IsAtRest();
}

TextureArea ArtAtlas::AreaFor(const Sprite& sprite, float scale, float grownScale) {
    if (!sprite) return WhiteArea();
    Art& art = *sprite._art;
    if (art.isPlain) return Use(art.drawn.front().area);
    if (IsForeseeing() && scale < SmallestScale) scale = grownScale;
    scale = art.ScaleFor(std::max(scale, SmallestScale));

    const auto distance = [scale](const Art::Drawn& drawn) { return std::abs(drawn.scale - scale); };
    const Art::Drawn* nearest = nullptr;
    for (const Art::Drawn& drawn : art.drawn) {
        if (IsSame(scale, drawn.scale)) return Use(drawn.area);
        if (drawn.scale * MostEnlarged >= scale && (!nearest || distance(drawn) < distance(*nearest)))
            nearest = &drawn;
    }
    if (IsForeseeing()) {
        Prepare(art, scale, false);
        return nearest ? Use(nearest->area) : WhiteArea();
    }
    if (_isPatient) return DrawArt(art, scale);
    if (!nearest) return DrawInTime(art, art.ScaleFor(std::max(grownScale, scale)));
    ++_loans;
    if (!GrantsWishes()) return Use(nearest->area);

    std::erase_if(art.wishes, [this](const Art::Wish& wish) { return wish.frame + 1 < _frame; });
    const auto wish = std::ranges::find(art.wishes, scale, &Art::Wish::scale);
    if (wish == art.wishes.end()) {
        art.wishes.push_back({scale, _frame});
    } else if (wish->frame < _frame) {
        wish->frame = _frame;
        Prepare(art, scale, true);
    }
    return Use(nearest->area);
}

// At once when there is time for it. Otherwise what there is stands in, or the art itself drawn small.
TextureArea ArtAtlas::DrawInTime(Art& art, float scale) {
    const float quickScale = QuickSide / std::max(art.size.x, art.size.y);
    if (!_keepsPace || scale <= quickScale) return DrawArt(art, scale);
    ++_loans;
    auto& [upcoming, underWay] = *_preparation;
    const auto willDo = [&](const Preparation::Order& order) {
        return order.art == &art && order.scale * MostEnlarged >= scale;
    };
    if (std::ranges::none_of(underWay, willDo)) {
        const auto foreseen = std::ranges::find_if(upcoming, willDo);
        Prepare(art, foreseen == upcoming.end() ? scale : foreseen->scale, true);
    }
    // A PNG is light that fades in, and would have to be decoded as a whole.
    if (art.drawn.empty() && !art.isVector) return Clear(WhiteArea());
    if (art.drawn.empty()) return DrawArt(art, quickScale);
    return Use(std::ranges::max_element(art.drawn, {}, &Art::Drawn::scale)->area);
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
    : isLarge(std::max(contents.size.x, contents.size.y) + 2 * Margin > LargestOnPage),
      used(usedSize),
      filled(FilledPart(contents, usedSize)) {
    glm::ivec2 end = contents.size;
    // Beyond the edges of a texture its outermost pixels go on, so clear ones needn't be kept there.
    if (isLarge) {
        skipped = glm::vec2(filled) * used;
        end = glm::min(end, glm::ivec2(glm::ceil(glm::vec2(filled.z, filled.w) * used)));
        end = glm::max(end, skipped + 1);
    }
    pixels.size = end - skipped + 2 * Margin;
    pixels.data.resize(std::size_t(pixels.size.x) * std::size_t(pixels.size.y));
    auto to = pixels.data.begin();
    for (int y = skipped.y - Margin; y < end.y + Margin; ++y) {
        const Pixels::Pixel* const row = &contents.At(0, std::clamp(y, skipped.y, end.y - 1));
        to = std::fill_n(to, Margin, row[skipped.x]);
        to = std::copy(row + skipped.x, row + end.x, to);
        to = std::fill_n(to, Margin, row[end.x - 1]);
    }
}

ArtAtlas::Picture ArtAtlas::Picture::Of(const Art& art, float scale) {
    float drawnScale = scale;
    std::string fault;
    Pixels pixels;
    // Vector art of one colour is often stretched across the screen and needs no pixels for that.
    if (art.isVector && std::max(art.size.x, art.size.y) * scale > 256) {
        drawnScale = 16 / std::max(art.size.x, art.size.y);
        pixels = art.Draw(drawnScale, fault);
    }
    if (pixels.data.empty() || !pixels.IsPlain()) pixels = art.Draw(drawnScale = scale, fault);
    Picture picture(pixels, art.size * drawnScale);
    picture.scale = scale;
    picture.isPlain = pixels.IsPlain();
    picture.fault = std::move(fault);
    return picture;
}

TextureArea ArtAtlas::DrawArt(Art& art, float scale) {
    const auto isIt = [&](const Preparation::Order& order) { return order.IsFor(art, scale); };
    auto& underWay = _preparation->underWay;
    const auto order = std::ranges::find_if(underWay, isIt);
    const Picture picture = order == underWay.end() ? Picture::Of(art, scale) : std::move(order->Await());
    if (order != underWay.end()) underWay.erase(order);
    return Keep(art, picture, Store(picture));
}

TextureArea ArtAtlas::Keep(Art& art, const Picture& picture, const TextureArea& area) {
    if (!picture.fault.empty()) Log::Error("[Art] {} can't be drawn: {}", art.name, picture.fault);
    art.isPlain = picture.isPlain;
    art.drawn.push_back({picture.scale, area});
    return area;
}

TextureArea ArtAtlas::Store(const Pixels& pixels) {
    return Store(Picture(pixels, pixels.size));
}

TextureArea ArtAtlas::Store(const Picture& picture) {
    const glm::ivec2 room = picture.pixels.size;
    Page* page = nullptr;
    std::optional<glm::ivec2> corner;
    for (std::size_t i = 0; !picture.isLarge && !corner && i < _pages.size(); ++i) {
        page = _pages[i].get();
        corner = page->packer.Place(room);
    }
    if (!corner) {
        page = &Add(picture.isLarge ? std::make_unique<Page>(room) : std::make_unique<Page>(StackWithRoom()));
        corner = page->packer.Place(room);
    }
    page->Write(*corner, room, picture.pixels.data.data());
    return AreaOn(*page, *corner, picture);
}

std::shared_ptr<TextureStack> ArtAtlas::StackWithRoom() {
    if (!_stack)
        _stack = std::make_shared<TextureStack>(glm::ivec2(PageSize), MorePages);
    else if (_stack->IsFull())
        _stack->Grow(MorePages);
    return _stack;
}

ArtAtlas::Page& ArtAtlas::Add(std::unique_ptr<Page> page) {
    _pixels += page->Size().x * page->Size().y;
    return *_pages.emplace_back(std::move(page));
}

TextureArea ArtAtlas::AreaOn(Page& page, glm::ivec2 corner, const Picture& picture) {
    page.lastUse = _frame;
    const glm::vec2 whole = page.Size(), from = corner + Margin - picture.skipped;
    return {&page, from / whole, (from + picture.used) / whole, picture.filled};
}

void ArtAtlas::Prepare(const Sprite& sprite, float scale) {
    if (sprite) Prepare(*sprite._art, sprite._art->ScaleFor(std::max(scale, SmallestScale)), false);
}

// What is seen already comes before what may be seen soon.
void ArtAtlas::Prepare(Art& art, float scale, bool isSeen) {
    const auto isIt = [&](const Preparation::Order& order) { return order.IsFor(art, scale); };
    const auto isThere = [&](const Art::Drawn& drawn) { return IsSame(scale, drawn.scale); };
    auto& [upcoming, underWay] = *_preparation;
    if (art.isPlain || std::ranges::any_of(art.drawn, isThere) || std::ranges::any_of(underWay, isIt)) return;
    if (const auto known = std::ranges::find_if(upcoming, isIt); known != upcoming.end()) {
        if (!isSeen) return;
        upcoming.erase(known);
    }
    isSeen ? upcoming.push_front({&art, scale}) : upcoming.push_back({&art, scale});
}

bool ArtAtlas::IsPreparing() const {
    return !_preparation->upcoming.empty() || !_preparation->underWay.empty();
}

void ArtAtlas::PrepareNext() {
    auto& [upcoming, underWay] = *_preparation;
    if (GrantsWishes())
        std::erase_if(underWay, [this](Preparation::Order& order) {
            if (!order.IsDrawn()) return false;
            Art& art = *order.art;
            const Picture& picture = order.Await();
            // Somebody may have been faster and shown it.
            const auto isThere = [&](const Art::Drawn& drawn) { return IsSame(order.scale, drawn.scale); };
            if (art.isPlain || std::ranges::any_of(art.drawn, isThere)) return true;
            if (!picture.isLarge) {
                Keep(art, picture, Store(picture));
                return true;
            }
            if (!order.page) order.page = std::make_unique<Page>(picture.pixels.size);
            if (!order.WriteSome()) return false;
            Page& page = Add(std::move(order.page));
            page.packer.Place(picture.pixels.size);
            Keep(art, picture, AreaOn(page, {0, 0}, picture));
            return true;
        });
    while (!upcoming.empty() && underWay.size() < MostUnderWay) {
        Preparation::Order& order = underWay.emplace_back(std::move(upcoming.front()));
        upcoming.pop_front();
        order.drawing = std::async(
            std::launch::async, [art = order.art, scale = order.scale] { return Picture::Of(*art, scale); });
    }
}
