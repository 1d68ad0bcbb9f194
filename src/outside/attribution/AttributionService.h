#pragma once

#include "engine/core/EventListener.h"
#include "framework/analytics/IConversionDataEvents.h"

#include <string>

class PushMessages;
class StorageFactory;

// Stands in for the service that knows which campaign brought an install. Here nobody was brought by any.
class AttributionService final : public IConversionDataEvents, public EventListener {
public:
    AttributionService(StorageFactory& storages, PushMessages& messages)
        : _storages(storages), _messages(messages) {}

    // Throws without both keys, and the second time.
    void Initialize(const std::string& developerKey, const std::string& appId);
    bool IsInitialized() const { return !_installId.empty(); }
    // Stays the same for as long as the game is installed.
    const std::string& InstallId() const { return _installId; }
    // When messages to this token come back, the game has gone from the device. Empty: it can't be reached.
    const std::string& UninstallToken() const { return _uninstallToken; }

    // From here on it tells what it knows, in the next delivery.
    void Start();

private:
    void Deliver();
    void SetUninstallToken(const std::string& token);

    StorageFactory& _storages;
    PushMessages& _messages;
    Subscription _tokenReceived;
    std::string _installId, _uninstallToken;
};
