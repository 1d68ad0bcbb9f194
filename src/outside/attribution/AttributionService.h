#pragma once

#include "engine/core/EventListener.h"
#include "framework/analytics/IConversionDataEvents.h"

#include <string>

class PushMessages;
class StorageFactory;

// Stand-in for a service that attributes installs to campaigns. Reports every install as organic.
class AttributionService final : public IConversionDataEvents, public EventListener {
public:
    AttributionService(StorageFactory& storages, PushMessages& messages)
        : _storages(storages), _messages(messages) {}

    // Throws if a key is empty or the service is already initialised.
    void Initialize(const std::string& developerKey, const std::string& appId);
    bool IsInitialized() const { return !_installId.empty(); }
    // Persists until the game is uninstalled.
    const std::string& InstallId() const { return _installId; }
    // Push token for detecting uninstalls: messages to it fail once the game is removed. Can be empty.
    const std::string& UninstallToken() const { return _uninstallToken; }

    // Whether reports include the player's answers to a consent form (TCF), if the game has shown one.
    bool collectsConsentData = false;

    // Starts reporting. The attribution data arrives asynchronously, with the next delivery.
    void Start();

private:
    void Deliver();
    void SetUninstallToken(const std::string& token);

    StorageFactory& _storages;
    PushMessages& _messages;
    Subscription _tokenReceived;
    std::string _installId, _uninstallToken;
};
