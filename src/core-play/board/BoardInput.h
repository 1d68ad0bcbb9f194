#pragma once

#include "engine/core/Event.h"

#include <cstdint>
#include <memory>

// Blocks piece dragging while any hold exists: an expired countdown, an aiming booster, a popup.
class BoardInput final {
public:
    // Blocks dragging for as long as it lives.
    using Hold = std::shared_ptr<const void>;

    BoardInput();

    // Also ends a drag that is in progress.
    [[nodiscard]] Hold HoldPieces();
    bool IsHeld() const;
    // Still false in the frame that releases the last hold, so that the releasing touch picks up nothing.
    bool MayPickUp() const;

    Event<> OnHeld;

private:
    struct State {
        int holds = 0;
        std::uint64_t freedInFrame = 0;
    };
    std::shared_ptr<State> _state;
};
