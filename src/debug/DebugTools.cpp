/*
 * Starts both debug tools, the overlay first, then the panel.
 */
#include "debug/DebugTools.h"

#include "debug/overlay/DebugToolUI.h"
#include "debug/panel/DebugScreenController.h"

void AddDebugTools() {
    AddDebugOverlay();
    AddDebugPanel();
}
