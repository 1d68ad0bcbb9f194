#include "engine/core/ProcessWide.h"

#include <utility>

static ProcessWideBase* lastMade = nullptr;

void ProcessWideBase::Enlist() {
    _madeBefore = std::exchange(lastMade, this);
}

void ResetProcessWide() {
    // What ends may use other state once more and so make it anew.
    while (lastMade) {
        ProcessWideBase& ending = *lastMade;
        lastMade = std::exchange(ending._madeBefore, nullptr);
        ending.End();
    }
}
