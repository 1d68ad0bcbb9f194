#pragma once

#include "engine/core/Log.h"

// Stands in for the store, which would ask the player for a review.
class StoreReview {
public:
    void Request() {
        Log::Message("[RateUs] Native review requested — no store on this platform, nothing shown.");
    }
};
