#pragma once

#include "engine/core/Cancellation.h"
#include "engine/core/Wait.h"

#include <vector>

struct CancellationToken::State {
    void Cancel();

    bool isCancelled = false;
    WaitLink waiting;
    Event<> onCancelled;
    std::vector<Subscription> others;  // to the tokens of a linked source
};
