/*
 * Holds one process-wide integer that is overwritten and read without checks.
 */
#include "core-play/level/BoardLevel.h"

#include "engine/core/ProcessWide.h"

static ProcessWide<int> boardLevel;

void BoardLevel::SetNumber(int number) {
    *boardLevel = number;
}

int BoardLevel::Number() {
    return *boardLevel;
}
