#include "debug/DebugTools.h"

#include "debug/overlay/DebugToolUI.h"
#include "debug/panel/DebugPanel.h"
#include "debug/time/DebugTimeProvider.h"
#include "engine/container/Container.h"

void AddDebugTools() {
    AddDebugOverlay();
    AddDebugPanel();
}

void InstallDebugTools(ContainerBuilder& builder) {
    builder.Add<DebugTimeProvider>().As<ITimeProvider>();
}
