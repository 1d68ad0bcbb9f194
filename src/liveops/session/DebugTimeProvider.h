#pragma once

#include "framework/storage/StorageFactory.h"
#include "liveops/session/LiveOpsTimeProvider.h"

// The game's clock in debug builds. Developers set it forward to see what tomorrow brings, and it stays so.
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
