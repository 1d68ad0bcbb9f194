#include "engine/core/ProcessWide.h"

#include <utility>

static ProcessWideBase* lastMade = nullptr;

void ProcessWideBase::Enlist() {
    _madeBefore = std::exchange(lastMade, this);
}

void ResetProcessWide() {
    // A destructor may use, and thereby recreate, state that was already destroyed.
    while (lastMade) {
        ProcessWideBase& ending = *lastMade;
        lastMade = std::exchange(ending._madeBefore, nullptr);
        ending.End();
    }
}
