/*
 * Hands out corners within a fixed area, shelf by shelf from the top, and never takes space back.
 * A picture goes on the lowest shelf that suits its height, or else opens a new one below the
 * last.
 */
#pragma once

#include <optional>
#include <vector>

#include <glm/vec2.hpp>

// Packs small pictures into a large one, on shelves that are each as high as their first picture.
class TexturePacker {
public:
    explicit TexturePacker(glm::ivec2 size) : _size(size) {}

    std::optional<glm::ivec2> Place(glm::ivec2 picture) {
        Shelf* best = nullptr;
        // The upper limit keeps low pictures from wasting high shelves: one of height 20 accepts
        // shelves from 20 to 29 (20 * 5 / 4 + 4).
        for (Shelf& shelf : _shelves)
            if (shelf.height >= picture.y && shelf.height <= picture.y * 5 / 4 + 4 &&
                shelf.used + picture.x <= _size.x && (!best || shelf.height < best->height))
                best = &shelf;
        if (!best) {
            const int top = _shelves.empty() ? 0 : _shelves.back().top + _shelves.back().height;
            // A refusal changes nothing, so a smaller picture may still find a place afterwards.
            if (top + picture.y > _size.y || picture.x > _size.x) return std::nullopt;
            best = &_shelves.emplace_back(Shelf{top, picture.y, 0});
        }
        const glm::ivec2 corner{best->used, best->top};
        best->used += picture.x;
        return corner;
    }

private:
    struct Shelf {
        int top, height, used;
    };

    glm::ivec2 _size;
    std::vector<Shelf> _shelves;
};
