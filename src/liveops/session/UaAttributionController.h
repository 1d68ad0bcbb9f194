/*
 * Connects the conversion data event to the storage of the install's attribution. Initialize()
 * subscribes, and the handler ends the subscription before it saves.
 */
#pragma once

#include "engine/container/EntryPoints.h"
#include "engine/core/EventListener.h"
#include "framework/analytics/IConversionDataEvents.h"
#include "framework/storage/IStorage.h"

#include <memory>

struct UaInfo;

// Stores the attribution data of the install, from the first report in each run.
class UaAttributionController final : public IInitializable, public EventListener {
public:
    // Keeps references only, so both have to outlive this object.
    UaAttributionController(IConversionDataEvents& attribution,
                            IStorage<std::shared_ptr<const UaInfo>>& uaInfo)
        : _attribution(attribution), _uaInfo(uaInfo) {}

    void Initialize() override;

private:
    void OnConversionDataSuccess(const ConversionData& data);

    IConversionDataEvents& _attribution;
    IStorage<std::shared_ptr<const UaInfo>>& _uaInfo;
};
