#include "app/deep-links/DeeplinkController.h"

#include "app/deep-links/DeepLinkCommand.h"
#include "engine/container/Router.h"
#include "engine/core/Log.h"
#include "engine/device/Device.h"

void DeeplinkController::Initialize() {
    Listen(Device::Get().OnLink, &DeeplinkController::OnDeepLinkActivated);
}

void DeeplinkController::OnDeepLinkActivated(const std::string& link) {
    if (const auto command = DeepLinkCommand::From(link)) {
        Log::Message("[Deeplink] Deeplink activated: {}", link);
        _router.Publish(*command);
    } else {
        Log::Error("[Deeplink] This is no link: {}", link);
    }
}
