#include "debug/overlay/DebugToolBuilder.h"
#include "engine/scene/Scene.h"
#include "liveops/notifications/NotificationService.h"
#include "outside/notifications/AndroidAdapter.h"

// Asks for the permission again, which is otherwise done at the start.
static void AnswerRequest(bool isAllowed) {
    Resolver& services = Scenes::Get().Services();
    services.Get<AndroidAdapter>().isAllowed = isAllowed;
    services.Get<NotificationService>().RequestPermissionAsync().Forget();
}

static const DebugPage page([](DebugToolBuilder& tools) {
    tools.Group("Notifications", "More", 2).AddToggle("Allowed", &AnswerRequest, true);
});
