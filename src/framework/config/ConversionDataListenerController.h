#pragma once

#include "engine/container/EntryPoints.h"
#include "engine/core/EventListener.h"
#include "framework/analytics/IConversionDataEvents.h"
#include "framework/storage/StorageFactory.h"

#include <memory>

class IAnalytics;
class RemoteConfigService;

// Once per install, reports its attribution data and refetches the remote values, which can depend on it.
class ConversionDataListenerController final : public IInitializable, public EventListener {
public:
    ConversionDataListenerController(IAnalytics& analytics, IConversionDataEvents& events,
                                     StorageFactory& storages, RemoteConfigService& remoteConfig);

    void Initialize() override;

private:
    void OnConversionData(const ConversionData& data);
    bool Report(const ConversionData& data);

    IAnalytics& _analytics;
    IConversionDataEvents& _events;
    std::unique_ptr<IStorage<bool>> _isReceived;
    RemoteConfigService& _remoteConfig;
};
