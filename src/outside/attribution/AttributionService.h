#pragma once

#include "engine/core/EventListener.h"
#include "framework/analytics/IConversionDataEvents.h"

#include <string>

class StorageFactory;

// Stands in for the service that knows which campaign brought an install. Here nobody was brought by any.
class AttributionService final : public IConversionDataEvents, public EventListener {
public:
    explicit AttributionService(StorageFactory& storages) : _storages(storages) {}

    // Throws without both keys, and the second time.
    void Initialize(const std::string& developerKey, const std::string& appId);
    bool IsInitialized() const { return !_installId.empty(); }
    // Stays the same for as long as the game is installed.
    const std::string& InstallId() const { return _installId; }

    // From here on it tells what it knows, in the next delivery.
    void Start();

private:
    void Deliver();

    StorageFactory& _storages;
    std::string _installId;
};
