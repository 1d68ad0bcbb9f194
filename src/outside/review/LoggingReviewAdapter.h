#pragma once

#include "engine/core/Log.h"

// Stand-in for the store's review dialog.
class LoggingReviewAdapter {
public:
    void Request() {
        Log::Message("[RateUs] Native review requested — no store on this platform, nothing shown.");
    }
};
