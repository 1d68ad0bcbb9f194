#pragma once

#include "board-views/themes/PiecesPalette.h"
#include "core-play/model/Cell.h"
#include "engine/draw/Sprite.h"

#include <glm/vec2.hpp>

#include <optional>
#include <span>

class PieceModel;

// The current look of a piece's segment. It is derived from the model after every change, so views keep no
// state of their own for covers.
struct PieceLook {
    enum class Cover { None, Ice, Mystery, Stone, Crate };
    enum class Damage { None, Cracked, AboutToBreak };

    // A number on a plate whose look shows what is counted.
    struct Count {
        int number = 0;
        Sprite plate, rim;
        Color digits = White;
        Color rimTint = White;
        float scale = 1;
        glm::vec2 place{0};  // from the middle of its cell
    };

    Cover cover = Cover::None;  // the outermost one
    Damage damage = Damage::None;
    Tones tones;                      // of the visible material, be it glass or a cover
    Color shade = White;              // of the facets that face down
    std::optional<Tones> innerLayer;  // while it isn't full
    bool hasStars = false;
    std::optional<Count> count;

    // Moves a count that a lock on the piece would cover to a corner of its cell.
    void MakeRoomForLock(std::span<const Cell> piece, std::span<const Cell> segment);
};

// Pure play colours are too light for digits.
Color DigitsOn(const Tones& tones);

PieceLook GetPieceLook(const PieceModel& piece, int segmentIndex);
