#pragma once

#include "framework/storage/StorageFactory.h"
#include "liveops/session/LiveOpsTimeProvider.h"

// The game clock of debug builds, with a persistent offset for testing later dates.
class DebugTimeProvider final : public ITimeProvider {
public:
    DebugTimeProvider(LiveOpsTimeProvider& clock, StorageFactory& storages)
        : _clock(clock), _offset(storages.Create<std::int64_t>("Debug/time_offset", 0)) {}

    DateTime Now() const override { return _clock.Now() + Offset(); }

    TimeSpan Offset() const { return TimeSpan(_offset->Load()); }
    void SetOffset(TimeSpan offset) { _offset->Save(offset.count()); }

private:
    LiveOpsTimeProvider& _clock;
    std::unique_ptr<IStorage<std::int64_t>> _offset;
};
