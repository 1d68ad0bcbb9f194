/*
 * Keeps the registry of renderers and draws them in sorted order. A frame first finds out which
 * subtree picture each renderer belongs to and sums up a hash of that picture's contents, then
 * redraws outdated pictures from the innermost outwards, then draws the remaining renderers
 * through the main camera and finally the screen overlay. World and pictures share _places and
 * _list, so one has to be finished before the next begins.
 */
#include "engine/draw/Painter.h"

#include "engine/core/Guard.h"
#include "engine/core/ProcessWide.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Font.h"
#include "engine/draw/SubtreePicture.h"
#include "engine/draw/Window.h"
#include "engine/scene/SceneObject.h"

#include <SDL2/SDL_image.h>
#include <epoxy/gl.h>

#include <algorithm>
#include <bit>
#include <stdexcept>

constexpr float LargestPicture = 4096;

Painter& Painter::Get() {
    static ProcessWide<Painter> painter;
    return *painter;
}

void Painter::Enter(Renderer& renderer) {
    renderer._index = _renderers.size();
    // Forgets what an earlier stay found out, so that the next Look starts afresh.
    renderer._seen = {};
    _renderers.push_back(&renderer);
}

// Moves the last renderer into the gap, which takes constant time but changes the order of
// _renderers. Nothing may therefore depend on that order. The renderer must have entered before,
// as its _index is used unchecked.
void Painter::Leave(Renderer& renderer) {
    Renderer* const last = _renderers.back();
    _renderers[renderer._index] = last;
    last->_index = renderer._index;
    _renderers.pop_back();
}

void Painter::Enter(SubtreePicture& picture) {
    _pictures.push_back(&picture);
    // Makes the cached result of Look outdated for all renderers, since their nearest picture may
    // now be another one.
    ++_pictureChanges;
}

void Painter::Leave(SubtreePicture& picture) {
    std::erase(_pictures, &picture);
    ++_pictureChanges;
}

void Painter::DrawFrame() {
    if (!Window::IsOpen()) return;
    if (!_device) _device = std::make_unique<DrawDevice>();
    ArtAtlas::Get().BeginFrame();
    Font::Get().PrepareNext();

    const glm::vec2 screen = Window::Get().Size();
    const Camera* const camera = Camera::Main();
    if (camera) {
        // Has to come before the pictures and the world are drawn, as both read the _seen data
        // that it fills in.
        LookAtRenderers();
        DrawPictures(camera->PixelsPerUnit());
    }

    // Without a main camera the screen is still cleared and the overlay drawn.
    _device->BeginScreen(screen, glm::vec3(camera ? camera->Background() : Color(0)));
    if (camera) {
        _places.clear();
        for (const Renderer* renderer : _renderers)
            if (!renderer->_seen.picture && renderer->_sorting.layer != SortingLayer::OnCanvas)
                AddPlace(*renderer);
        _list.Begin(camera->PixelsPerUnit());
        DrawSorted(_list);
        _device->Draw(_list, glm::vec2(camera->ScreenToWorld({0, 0})),
                      glm::vec2(camera->ScreenToWorld(screen)));
    }

    // At a density of 1 and with the window's size as the upper corner, one unit is one pixel.
    _list.Begin(1);
    Guarded("Painter", [this] { OnDrawScreen(_list); });
    _device->Draw(_list, {0, 0}, screen);
}

Pixels Painter::TakePicture() {
    if (!Window::IsOpen()) throw std::logic_error("A picture needs a window");
    DrawFrame();
    Pixels picture{.size = Window::Get().Size(), .data = {}};
    picture.data.resize(std::size_t(picture.size.x) * std::size_t(picture.size.y));
    glPixelStorei(GL_PACK_ALIGNMENT, 1);
    glReadPixels(0, 0, picture.size.x, picture.size.y, GL_RGBA, GL_UNSIGNED_BYTE, picture.data.data());
    // OpenGL returns rows from bottom to top.
    const auto row = [&](int y) { return picture.data.begin() + std::ptrdiff_t(y) * picture.size.x; };
    // Swaps rows from the outside inwards; with an odd height the middle row stays in place.
    for (int y = 0; y < picture.size.y / 2; ++y)
        std::swap_ranges(row(y), row(y + 1), row(picture.size.y - 1 - y));
    return picture;
}

void Painter::SavePicture(const std::filesystem::path& file) {
    ArtAtlas::Get().SetPatient(true);
    Pixels picture = TakePicture();
    ArtAtlas::Get().SetPatient(false);
    // The surface doesn't copy the pixels but refers to them, so `picture` must outlive it.
    const std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)> surface(
        SDL_CreateRGBSurfaceWithFormatFrom(picture.data.data(), picture.size.x, picture.size.y, 32,
                                           4 * picture.size.x, SDL_PIXELFORMAT_XBGR8888),
        &SDL_FreeSurface);
    // A bare file name has no parent, and there is no directory to create for it.
    if (file.has_parent_path()) std::filesystem::create_directories(file.parent_path());
    if (IMG_SavePNG(surface.get(), file.c_str()) != 0)
        throw std::runtime_error("A picture can't be written: " + std::string(IMG_GetError()));
}

// Spreads a change in a few bits over the whole value. Each step can be reversed, so different
// inputs never give the same result.
static std::uint64_t Stirred(std::uint64_t value) {
    value = (value ^ value >> 30) * 0xBF58476D1CE4E5B9;
    value = (value ^ value >> 27) * 0x94D049BB133111EB;
    return value ^ value >> 31;
}

static std::uint64_t HashOf(const Placement& placement, float depth) {
    const float values[] = {placement.axes[0].x,
                            placement.axes[0].y,
                            placement.axes[1].x,
                            placement.axes[1].y,
                            placement.origin.x,
                            placement.origin.y,
                            depth};
    std::uint64_t hash = 0;
    // Each step feeds on the previous hash, so swapping two values changes the result. Bits are
    // compared, not numbers: 0 and -0 count as different.
    for (const float value : values) hash = Stirred(hash + std::bit_cast<std::uint32_t>(value));
    return hash;
}

SubtreePicture* Painter::PictureOf(const Renderer& renderer) const {
    // Searches from the object upwards, so the innermost picture wins. A picture is not its own
    // content: it belongs to the next one outside, which is what makes nesting work.
    for (const SceneObject* object = &renderer.Object(); object; object = object->Parent())
        for (SubtreePicture* picture : _pictures)
            if (&picture->Root() == object && picture != &renderer) return picture;
    return nullptr;
}

// Cached until the object moves, or a subtree picture enters or leaves.
void Painter::Look(Renderer& renderer) const {
    Renderer::Seen& seen = renderer._seen;
    const SceneObject& object = renderer.Object();
    object.GetWorldPose();
    if (seen.isKnown && seen.pose == object.PoseVersion() && seen.pictures == _pictureChanges) return;
    seen = {object.PoseVersion(), _pictureChanges, true, PictureOf(renderer), 0};
    if (!seen.picture) return;
    // Placement and depth are taken relative to the picture's root, as the picture shows its
    // contents from there.
    DrawList below;
    const SceneObject& root = seen.picture->Root();
    below.Begin(1, &root);
    seen.placement = HashOf(below.PlacementOf(object), object.WorldPosition().z - root.WorldPosition().z);
}

void Painter::LookAtRenderers() {
    for (SubtreePicture* picture : _pictures) picture->_wanted = 0;
    for (Renderer* renderer : _renderers) {
        Look(*renderer);
        // The sum doesn't depend on the order of _renderers, which Leave changes. Number and look
        // version occupy separate halves of the hashed value, so a renderer that enters, leaves,
        // moves within the picture or changes its look alters the sum.
        if (SubtreePicture* const picture = renderer->_seen.picture)
            picture->_wanted +=
                Stirred(renderer->_seen.placement +
                        Stirred(std::uint64_t(renderer->_number) << 32 | renderer->_lookVersion));
    }
}

// Nested pictures are drawn before those that contain them.
void Painter::DrawPictures(float pixelsPerUnit) {
    const auto depth = [](const SubtreePicture* picture) {
        int above = 0;
        for (const SubtreePicture* outer = picture->_seen.picture; outer; outer = outer->_seen.picture)
            ++above;
        return above;
    };
    // Depths 0, 1 and 2 become 0, -1 and -2, so the innermost picture comes first; the number
    // settles ties.
    std::sort(_pictures.begin(), _pictures.end(), [&](const SubtreePicture* a, const SubtreePicture* b) {
        return std::pair(-depth(a), a->_number) < std::pair(-depth(b), b->_number);
    });
    // A picture without its own density takes that of the nearest outer picture that has one, and
    // otherwise the camera's.
    const auto densityOf = [pixelsPerUnit](const SubtreePicture* picture) {
        for (; picture; picture = picture->_seen.picture)
            if (picture->_ownPixelsPerUnit > 0) return picture->_ownPixelsPerUnit;
        return pixelsPerUnit;
    };
    const bool mayRedraw = ArtAtlas::MayRedraw();
    for (SubtreePicture* picture : _pictures) {
        const float density = densityOf(picture);
        // A picture drawn with substitute art is redrawn even if its contents are the same, once
        // the atlas permits it.
        const bool isGood = !picture->_isStale && !(picture->_hasSubstitutes && mayRedraw);
        if (isGood && picture->_contents == picture->_wanted && picture->_pixelsPerUnit == density) continue;
        DrawPicture(*picture, density);
        // The outer picture comes later in this loop, so it is redrawn in the same frame.
        if (SubtreePicture* const outer = picture->_seen.picture) outer->_isStale = true;
    }
}

void Painter::DrawPicture(SubtreePicture& picture, float pixelsPerUnit) {
    picture._isStale = false;
    picture._contents = picture._wanted;
    picture._pixelsPerUnit = pixelsPerUnit;

    _places.clear();
    for (const Renderer* renderer : _renderers)
        if (renderer->_seen.picture == &picture) AddPlace(*renderer);
    _list.Begin(pixelsPerUnit, &picture.Root());
    // Comparing the counter before and after drawing tells whether this picture met substitutes.
    const unsigned substitutes = ArtAtlas::Get().Substitutes();
    DrawSorted(_list);
    picture._hasSubstitutes = ArtAtlas::Get().Substitutes() != substitutes;

    // Aligned to whole pixels from the root, with a transparent border that smooths rotated edges.
    const auto [low, high] = _list.Bounds();
    // With 100 pixels per unit, contents from 0.5 to 1 cover pixels 50 to 100, and the border
    // makes that 49 to 101. The 0.01 keeps a rounding error, such as 49.995 for 50, from adding
    // another pixel.
    const glm::vec2 from = glm::floor(low * pixelsPerUnit + 0.01f) - 1.0f;
    const glm::vec2 to = glm::ceil(high * pixelsPerUnit - 0.01f) + 1.0f;
    // Larger contents are cut off at the top and right, as the lower left corner is kept.
    const glm::vec2 size = glm::min(to - from, glm::vec2(LargestPicture));
    picture._lowerLeft = from / pixelsPerUnit;
    picture._upperRight = (from + size) / pixelsPerUnit;
    if (_list.IsEmpty()) {
        picture._texture.reset();
        return;
    }
    // The texture is reused as long as the size in pixels stays the same.
    if (!picture._texture || glm::vec2(picture._texture->Pixels().Size()) != size)
        picture._texture = std::make_unique<RenderTexture>(glm::ivec2(size));
    picture._texture->Begin();
    _device->Draw(_list, picture._lowerLeft, picture._upperRight);
}

bool Painter::Place::operator<(const Place& other) const {
    if (order != other.order) return order < other.order;
    // Greater depth is drawn earlier and so ends up behind. The number makes the order of equals
    // the same in each frame.
    if (depth != other.depth) return depth > other.depth;
    return number < other.number;
}

void Painter::AddPlace(const Renderer& renderer) {
    // Flipping the sign bit makes signed orders compare correctly as unsigned: -1 becomes
    // 0x7FFFFFFF, 0 becomes 0x80000000 and 1 becomes 0x80000001. The layer above these bits takes
    // precedence.
    const auto order = std::uint32_t(renderer._sorting.order) ^ 0x80000000;
    _places.push_back({std::uint64_t(renderer._sorting.layer) << 32 | order,
                       renderer.Object().WorldPosition().z, renderer._number, &renderer});
}

void Painter::DrawSorted(DrawList& list) {
    std::sort(_places.begin(), _places.end());
    for (const Place& place : _places) place.renderer->Draw(list);
}
