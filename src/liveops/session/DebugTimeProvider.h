/*
 * Adds a stored offset to the backend-synchronised clock. Both interfaces are on one object, so an
 * offset set through ITimeProviderDebug shows in the next Now().
 */
#pragma once

#include "framework/storage/StorageFactory.h"
#include "liveops/session/ITimeProviderDebug.h"
#include "liveops/session/LiveOpsTimeProvider.h"

// The game clock of debug builds. Its offset is persistent.
class DebugTimeProvider final : public ITimeProvider, public ITimeProviderDebug {
public:
    DebugTimeProvider(LiveOpsTimeProvider& clock, StorageFactory& storages)
        : _clock(clock), _offset(storages.Create<std::int64_t>("Debug/time_offset", 0)) {}

    DateTime Now() const override { return _clock.Now() + Offset(); }

    TimeSpan Offset() const override { return TimeSpan(_offset->Load()); }
    // Stored as the bare tick count of TimeSpan, which Offset() turns back. Another unit would
    // change the meaning of saved values.
    void SetOffset(TimeSpan offset) override { _offset->Save(offset.count()); }

private:
    LiveOpsTimeProvider& _clock;
    std::unique_ptr<IStorage<std::int64_t>> _offset;
};
