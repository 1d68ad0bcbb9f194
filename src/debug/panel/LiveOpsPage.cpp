/*
 * Adds a button to the debug overlay that closes it and shows the live-ops panel.
 */
#include "debug/overlay/DebugToolBuilder.h"
#include "debug/panel/DebugScreenController.h"

static const DebugPage page([](DebugToolBuilder& tools) {
    tools.Group("Live-ops", "More", 1).AddClosingButton("Live-ops panel", &DebugScreenController::Show);
});
