#include "debug/DebugTools.h"

#include "debug/overlay/DebugToolUI.h"
#include "debug/panel/DebugPanel.h"

void AddDebugTools() {
    AddDebugOverlay();
    AddDebugPanel();
}
