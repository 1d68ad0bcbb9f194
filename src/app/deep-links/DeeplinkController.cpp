/*
 * Passes links on to the router as commands once Release() has been called. Until then one link is
 * held, and a newer one replaces it.
 */
#include "app/deep-links/DeeplinkController.h"

#include "app/deep-links/DeepLinkCommand.h"
#include "engine/container/Router.h"
#include "engine/core/Log.h"
#include "engine/device/Device.h"

void DeeplinkController::Initialize() {
    _waiting = Device::Get().LaunchLink();
    Listen(Device::Get().OnLink, &DeeplinkController::OnDeepLinkActivated);
}

void DeeplinkController::Release() {
    // Set before the call below, which would otherwise just put the link back into _waiting.
    _isReleased = true;
    if (!_waiting.empty()) OnDeepLinkActivated(std::exchange(_waiting, {}));
}

void DeeplinkController::OnDeepLinkActivated(const std::string& link) {
    if (!_isReleased) {
        _waiting = link;
    } else if (const auto command = DeepLinkCommand::From(link)) {
        Log::Message("[Deeplink] Deeplink activated: {}", link);
        _router.Publish(*command);
    } else {
        Log::Error("[Deeplink] Invalid link: {}", link);
    }
}
