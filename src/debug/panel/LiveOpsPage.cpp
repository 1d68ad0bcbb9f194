#include "debug/overlay/DebugToolBuilder.h"
#include "debug/panel/DebugPanel.h"

static const DebugPage page([](DebugToolBuilder& tools) {
    tools.Group("Live-ops", "More", 1).AddButton("Live-ops panel", &DebugPanel::Show);
});
