#pragma once

#include "framework/records/Record.h"
#include "framework/storage/IStorage.h"
#include "ui-framework/navigation/ViewEntry.h"

class IFeaturesModel;
class StorageFactory;

struct RateUsState {
    bool seen = false;

    RECORD(RateUsState, (seen, "Seen"))
};

// Whether the player may still be asked for a rating. This happens only once.
class RateUsModel {
public:
    RateUsModel(IFeaturesModel& features, StorageFactory& storages);

    bool CanShow() const;
    void MarkSeen();

private:
    IFeaturesModel& _features;
    std::unique_ptr<IStorage<RateUsState>> _state;
};

inline constexpr const char* RateUsViewId = "rate_us";
ViewEntry RateUsPopup();
