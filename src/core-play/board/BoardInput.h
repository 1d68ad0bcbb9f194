#pragma once

#include "engine/core/Event.h"

#include <cstdint>
#include <memory>

// Keeps the pieces still while somebody has a reason: a countdown that is over, a booster that aims, a popup.
// Each holds them for itself, and they move again when nobody does.
class BoardInput final {
public:
    // The pieces rest for as long as this lives.
    using Hold = std::shared_ptr<const void>;

    BoardInput();

    // Lays down a piece that is in the hand.
    [[nodiscard]] Hold HoldPieces();
    bool IsHeld() const;
    // Whether a touch of this frame may pick up a piece: the one that has ended the last hold doesn't.
    bool MayPickUp() const;

    Event<> OnHeld;

private:
    struct State {
        int holds = 0;
        std::uint64_t freedInFrame = 0;
    };
    std::shared_ptr<State> _state;
};
