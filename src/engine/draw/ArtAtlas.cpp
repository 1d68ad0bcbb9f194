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
// Pages share one texture array, which grows by this many layers at a time.
constexpr int MorePages = 4;
// Larger pictures get a texture of their own, so that the small ones stay together and share draw calls.
constexpr int LargestOnPage = PageSize / 3;
// The memory budget in screens' worth of pixels, beyond which the least recently used pages are evicted. At
// 1080 x 2340 it is 110 MB, enough for a level, its end, home and the views one tap away.
constexpr int MaxScreens = 11;
constexpr int MinPixels = 12 * PageSize * PageSize;  // some art needs the same room on any screen
// Border pixels are repeated around each picture, so that filtering doesn't pick up its neighbours.
constexpr int Margin = 1;

constexpr float SmallestScale = 0.125f;
// Art up to this many pixels a side is drawn within half a millisecond, and therefore synchronously.
constexpr float QuickSide = 96;
// Scales that differ relatively by no more than this share their pixels.
constexpr float SameScale = 0.002f;
// How far existing art may be enlarged as a substitute. Reducing it has no limit.
constexpr float MaxEnlarged = 1.5f;
// How many pictures are drawn in the background at a time.
constexpr std::size_t MaxUnderWay = 2;
// How many pixels of a large picture are uploaded per frame.
constexpr int MaxWritten = 1 << 18;

static bool IsSame(float scale, float other) {
    return std::abs(other - scale) <= scale * SameScale;
}

struct ArtAtlas::Page : Texture {
    explicit Page(glm::ivec2 size) : Texture(size), packer(size) {}
    explicit Page(std::shared_ptr<TextureStack> stack) : Texture(std::move(stack)), packer(Size()) {}

    TexturePacker packer;
    mutable std::uint64_t lastUse = 0;  // frame number
};

// A picture ready for upload, with its border pixels repeated.
struct ArtAtlas::Picture {
    Pixels pixels;
    bool isLarge = false;   // gets a texture of its own
    glm::ivec2 skipped{0};  // transparent columns and rows that are cropped at the left and top
    glm::vec2 used{0};      // exact size of the art, which may end within the last column and row
    glm::vec4 filled{0};
    float scale = 0;
    bool isPlain = false;
    std::string fault{};  // the error, if it couldn't be drawn

    Picture(const Pixels& contents, glm::vec2 used);
    static Picture Of(const Art& art, float scale);
};

struct ArtAtlas::Preparation {
    struct Order {
        Art* art;
        float scale;
        std::future<Picture> drawing{};  // valid once started
        std::optional<Picture> picture{};
        std::unique_ptr<Page> page{};  // for large art, which is uploaded over several frames
        int rows = 0;                  // uploaded so far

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
        // Uploads the next rows; true once all are uploaded.
        bool WriteSome() {
            const glm::ivec2 size = picture->pixels.size;
            const int count = std::min(MaxWritten / size.x + 1, size.y - rows);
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
    // Otherwise every thread that has drawn large art keeps the freed memory instead of returning it.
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
    return PlainArea(_white, 255);
}

const TextureArea& ArtAtlas::PlainArea(TextureArea& area, std::uint8_t level) {
    if (!area.texture)
        area = Store(Pixels{{2, 2}, std::vector(4, Pixels::Pixel{level, level, level, level})});
    return Use(area);
}

const TextureArea& ArtAtlas::Use(const TextureArea& area) {
    static_cast<const Page*>(area.texture)->lastUse = _frame;
    return area;
}

void ArtAtlas::MakeRoom() {
    const glm::ivec2 screen = Window::Get().Size();
    while (_pixels > std::max(MaxScreens * screen.x * screen.y, MinPixels)) {
        const auto oldest =
            std::ranges::min_element(_pages, {}, [](const auto& page) { return page->lastUse; });
        if ((*oldest)->lastUse + 1 >= _frame) return;  // all are in use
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
    for (TextureArea* const plain : {&_white, &_clear})
        if (plain->texture == &texture) *plain = {};
    OnForgotten(texture);
}

bool ArtAtlas::MayRedraw() {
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
        if (drawn.scale * MaxEnlarged >= scale && (!nearest || distance(drawn) < distance(*nearest)))
            nearest = &drawn;
    }
    if (IsForeseeing()) {
        Prepare(art, scale, false);
        return nearest ? Use(nearest->area) : WhiteArea();
    }
    if (_isPatient) return DrawArt(art, scale);
    if (!nearest) return DrawInTime(art, art.ScaleFor(std::max(grownScale, scale)));
    ++_substitutes;
    if (!MayRedraw()) return Use(nearest->area);

    std::erase_if(art.requests, [this](const Art::Request& request) { return request.frame + 1 < _frame; });
    const auto request = std::ranges::find(art.requests, scale, &Art::Request::scale);
    if (request == art.requests.end()) {
        art.requests.push_back({scale, _frame});
    } else if (request->frame < _frame) {
        request->frame = _frame;
        Prepare(art, scale, true);
    }
    return Use(nearest->area);
}

// Draws synchronously if that is quick enough; otherwise queues the art and returns a substitute.
TextureArea ArtAtlas::DrawInTime(Art& art, float scale) {
    const float quickScale = QuickSide / std::max(art.size.x, art.size.y);
    if (!_keepsPace || scale <= quickScale) return DrawArt(art, scale);
    ++_substitutes;
    auto& [upcoming, underWay] = *_preparation;
    const auto willDo = [&](const Preparation::Order& order) {
        return order.art == &art && order.scale * MaxEnlarged >= scale;
    };
    if (std::ranges::none_of(underWay, willDo)) {
        const auto foreseen = std::ranges::find_if(upcoming, willDo);
        Prepare(art, foreseen == upcoming.end() ? scale : foreseen->scale, true);
    }
    // A PNG has no cheap coarse version, as it is decoded as a whole. Those that get here are lights that
    // fade in, so they may start out invisible.
    if (art.drawn.empty() && !art.isVector) return PlainArea(_clear, 0);
    if (art.drawn.empty()) return DrawArt(art, quickScale);
    return Use(std::ranges::max_element(art.drawn, {}, &Art::Drawn::scale)->area);
}

// The bounds of all visible pixels, plus one pixel on each side for antialiased edges.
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
    // Sampling beyond a texture repeats its border pixels, so transparent margins can be cropped.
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
    // Vector art of a single colour is often stretched across the screen, where a tiny version will do.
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

// Art that is already visible goes to the front of the queue.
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
    if (MayRedraw())
        std::erase_if(underWay, [this](Preparation::Order& order) {
            if (!order.IsDrawn()) return false;
            Art& art = *order.art;
            const Picture& picture = order.Await();
            // DrawArt() may have drawn it synchronously in the meantime.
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
    while (!upcoming.empty() && underWay.size() < MaxUnderWay) {
        Preparation::Order& order = underWay.emplace_back(std::move(upcoming.front()));
        upcoming.pop_front();
        order.drawing = std::async(
            std::launch::async, [art = order.art, scale = order.scale] { return Picture::Of(*art, scale); });
    }
}
