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

// A part of a texture, from its upper left to its lower right corner in parts of the whole.
struct TextureArea {
    const Texture* texture = nullptr;
    glm::vec2 from{0}, to{0};
    glm::vec4 filled{0, 0, 1, 1};  // left, top, right, bottom of what isn't clear, in parts of the area

    // A point of it; 0, 0 is the upper left corner.
    glm::vec2 At(glm::vec2 point) const { return from + (to - from) * point; }
};

// All art on few textures. Art is drawn from its SVG file in the very size in which the screen shows it: a
// size that stays the same for two frames soon gets pixels of its own, one that passes by borrows the
// nearest.
class ArtAtlas {
public:
    static ArtAtlas& Get();

    ArtAtlas();
    ~ArtAtlas();

    // Null when there is no such file, which is an error for the first of the two.
    Art* Find(std::string_view name);
    Art* TryFind(std::string_view name);

    // The sprite at `scale` pixels for a unit of art. What grows out of nothing says how large it will be,
    // lest its art be drawn again and again on the way.
    TextureArea AreaFor(const Sprite& sprite, float scale, float grownScale = 0);
    // How often a sprite was lent in another size than its own. Who asks again gets the right one soon, but
    // not while a finger is at work: a hand that drags would feel how long it takes to draw art anew.
    unsigned Loans() const { return _loans; }
    static bool GrantsWishes();

    // From now on no frame waits for art: large art that nobody has prepared is coarse at first, and sharp as
    // soon as it has been drawn on the side.
    void KeepPace() { _keepsPace = true; }
    // A patient frame has all art in the very size in which it shows it, however long that takes.
    void SetPatient(bool isPatient) { _isPatient = isPatient; }
    // Draws art in this size before anybody sees it: on the side, and handed to the graphics chip bit by bit
    // while no finger is at work.
    void Prepare(const Sprite& sprite, float scale);
    // While one lives, drawing only foresees: art and letters that are missing get prepared.
    class Foresight {
    public:
        Foresight() { ++ArtAtlas::Get()._foresights; }
        ~Foresight() { --ArtAtlas::Get()._foresights; }
        Foresight(const Foresight&) = delete;
        Foresight& operator=(const Foresight&) = delete;
    };
    bool IsForeseeing() const { return _foresights > 0; }
    // Whether something is still to be prepared.
    bool IsPreparing() const;

    // A spot that is white all over.
    const TextureArea& WhiteArea();

    // Any other picture. Who draws from it says so each time: what nobody uses is forgotten one day, with its
    // whole texture.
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
    TextureArea Store(const Picture& picture);
    Page& Add(std::unique_ptr<Page> page);
    std::shared_ptr<TextureStack> StackWithRoom();
    TextureArea AreaOn(Page& page, glm::ivec2 corner, const Picture& picture);
    void Prepare(Art& art, float scale, bool isSeen);
    void PrepareNext();

    std::unordered_map<std::string, std::unique_ptr<Art>> _art;
    std::unordered_map<std::string, glm::vec4> _borders;
    std::shared_ptr<TextureStack> _stack;  // of the pages that hold many pictures
    std::vector<std::unique_ptr<Page>> _pages;
    int _pixels = 0;  // of all pages
    TextureArea _white;
    std::uint64_t _frame = 1;
    unsigned _loans = 0;
    int _foresights = 0;
    bool _keepsPace = false, _isPatient = false;
    std::unique_ptr<Preparation> _preparation;  // the last member, since it reads the art
};
