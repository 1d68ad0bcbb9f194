/*
 * Keeps an install id and the latest push token, and delivers a fixed conversion result after
 * Start. The id doubles as the mark of initialisation, so Initialize can succeed only once per
 * object.
 */
#include "outside/attribution/AttributionService.h"

#include "engine/loop/FrameLoop.h"
#include "framework/storage/StorageFactory.h"
#include "framework/time/DateTime.h"
#include "outside/notifications/PushMessages.h"

#include <random>
#include <stdexcept>

// Doesn't use the game's random generator: two devices with the same seed would get the same id.
static std::string MakeInstallId() {
    std::random_device random;
    // Ten digits fit the largest 32-bit number, 4294967295, so padding gives both random parts a
    // fixed width.
    return fmt::format("{}-{:010}{:010}", DateTime::UtcNow().ToUnixMilliseconds(), random(), random());
}

void AttributionService::Initialize(const std::string& developerKey, const std::string& appId) {
    if (developerKey.empty() || appId.empty())
        throw std::runtime_error("AppsFlyerAnalytics needs keys to be initialized");
    if (IsInitialized())
        throw std::logic_error(
            "AppsFlyerAnalytics has already been initialized, remove any custom initialization logic");
    _tokenReceived = _messages.OnTokenReceived.Subscribe(this, &AttributionService::SetUninstallToken);
    // The subscription covers later tokens, this call one that has already arrived.
    SetUninstallToken(_messages.Token());
    const auto stored = _storages.Create<std::string>("Attribution/install_id", "");
    _installId = stored->Load();
    // A stored id wins, which keeps it the same across launches.
    if (!_installId.empty()) return;
    _installId = MakeInstallId();
    stored->Save(_installId);
}

void AttributionService::SetUninstallToken(const std::string& token) {
    // An empty token means there is no news and mustn't erase a known one.
    if (!token.empty()) _uninstallToken = token;
}

void AttributionService::Start() {
    Listen(FrameLoop::Get().OnDelivery, &AttributionService::Deliver);
}

void AttributionService::Deliver() {
    // Unsubscribes first, so that one Start leads to one report.
    StopListening();
    OnConversionDataSuccess({{"af_status", "Organic"}});
}
