#pragma once

#include "board-views/themes/PiecesPalette.h"
#include "engine/draw/Sprite.h"

#include <optional>

class PieceModel;

// How a segment of a piece shows itself now. It is read from the model anew whenever something has happened
// to the piece, so nothing has to be remembered while covers come and go.
struct PieceLook {
    enum class Cover { None, Ice, Mystery, Stone, Crate };
    enum class Damage { None, Cracked, AboutToBreak };

    // A number on a plate that says what it counts.
    struct Count {
        int number = 0;
        Sprite plate, rim;
        Color digits = White;
        Color rimTint = White;
        float scale = 1;
    };

    Cover cover = Cover::None;  // the outermost one
    Damage damage = Damage::None;
    Tones tones;                      // of what one sees, be it glass or a cover
    Color shade = White;              // of the facets that look down
    std::optional<Tones> innerLayer;  // while it isn't full
    bool hasStars = false;
    std::optional<Count> count;
};

// Pure play colours are too light for digits.
Color DigitsOn(const Tones& tones);

PieceLook GetPieceLook(const PieceModel& piece, int segmentIndex);
