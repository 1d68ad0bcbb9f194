#pragma once

#include "engine/core/Event.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/Texture.h"

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

struct Pixels;

// An area of a texture, in texture coordinates from its upper left to its lower right corner.
struct TextureArea {
    const Texture* texture = nullptr;
    glm::vec2 from{0}, to{0};
    glm::vec4 filled{0, 0, 1, 1};  // the part that isn't transparent: left, top, right, bottom

    // `point` is relative to the area; 0, 0 is its upper left corner.
    glm::vec2 At(glm::vec2 point) const { return from + (to - from) * point; }
};

// All art, rasterised at the exact size at which the screen shows it and packed into few textures. A new size
// is drawn once it is requested in two consecutive frames; meanwhile the closest existing one is used.
class ArtAtlas {
public:
    static ArtAtlas& Get();

    ArtAtlas();
    ~ArtAtlas();

    // Null when there is no such file, which Find() also logs as an error.
    Art* Find(std::string_view name);
    Art* TryFind(std::string_view name);

    // The sprite at `scale` pixels per art unit. For elements that are still growing, `grownScale` is the
    // final scale, so that their art isn't redrawn for every size on the way.
    TextureArea AreaFor(const Sprite& sprite, float scale, float grownScale = 0);
    // How often AreaFor() returned a substitute size. Later requests get the exact one.
    unsigned Substitutes() const { return _substitutes; }
    // False while a finger is active, as redrawing art would make dragging stutter.
    static bool MayRedraw();

    // From now on large art is drawn in the background, with a coarse version shown meanwhile.
    void KeepPace() { _keepsPace = true; }
    // While patient, AreaFor() draws every missing size synchronously.
    void SetPatient(bool isPatient) { _isPatient = isPatient; }
    // Draws art in the background before its first use, and uploads it while no finger is active.
    void Prepare(const Sprite& sprite, float scale);
    // While one exists, drawing only queues missing art and letters; discard the resulting DrawList.
    class Foresight {
    public:
        Foresight() { ++ArtAtlas::Get()._foresights; }
        ~Foresight() { --ArtAtlas::Get()._foresights; }
        Foresight(const Foresight&) = delete;
        Foresight& operator=(const Foresight&) = delete;
    };
    bool IsForeseeing() const { return _foresights > 0; }
    bool IsPreparing() const;

    // Plain white, for shapes without art.
    const TextureArea& WhiteArea();

    // Stores any other picture. Callers have to call Use() whenever they draw it: the textures that were
    // unused for longest are evicted, which raises OnForgotten.
    TextureArea Store(const Pixels& pixels);
    const TextureArea& Use(const TextureArea& area);
    Event<const Texture&> OnForgotten;

    void BeginFrame();

private:
    struct Page;
    struct Picture;
    struct Preparation;

    void MakeRoom();
    void Forget(const Texture& texture);
    TextureArea DrawArt(Art& art, float scale);
    TextureArea DrawInTime(Art& art, float scale);
    TextureArea Keep(Art& art, const Picture& picture, const TextureArea& area);
    const TextureArea& PlainArea(TextureArea& area, std::uint8_t level);
    TextureArea Store(const Picture& picture);
    Page& Add(std::unique_ptr<Page> page);
    std::shared_ptr<TextureStack> StackWithRoom();
    TextureArea AreaOn(Page& page, glm::ivec2 corner, const Picture& picture);
    void Prepare(Art& art, float scale, bool isSeen);
    void PrepareNext();

    std::unordered_map<std::string, std::unique_ptr<Art>> _art;
    std::unordered_map<std::string, glm::vec4> _borders;
    std::shared_ptr<TextureStack> _stack;  // shared by the pages that hold many pictures
    std::vector<std::unique_ptr<Page>> _pages;
    int _pixels = 0;  // of all pages
    TextureArea _white, _clear;
    std::uint64_t _frame = 1;
    unsigned _substitutes = 0;
    int _foresights = 0;
    bool _keepsPace = false, _isPatient = false;
    std::unique_ptr<Preparation> _preparation;  // last member, as its threads read `_art`
};
