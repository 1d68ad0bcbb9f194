#include "debug/DebugTools.h"

#include "debug/overlay/DebugToolUI.h"

void AddDebugTools() {
    AddDebugOverlay();
}
