/*
 * Initialises the listed services one after another, each under its own guard, then announces that
 * they are ready.
 */
#include "framework/app/ServiceQueueManager.h"

#include "engine/core/Guard.h"
#include "engine/core/Log.h"
#include "engine/core/TypeName.h"
#include "framework/app/IInitializableService.h"

Task<> ServiceQueueManager::StartAsync(CancellationToken) {
    // A failing service must not block the game.
    for (IInitializableService* service : _services)
        Guarded(ClassName(*service), [&] { service->Initialize(); });
    // Set before the event, so that its handlers already see IsReady() as true.
    _isReady = true;
    OnBeforeSplashHide();
    Log::Message("[ServiceQueueManager] All services initialized.");
    co_return;
}
