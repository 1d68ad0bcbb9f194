/*
 * Adds a stored offset to the game's clock. SetOffset takes effect at once and saves the tick
 * count, which the constructor loads.
 */
#include "debug/time/DebugTimeProvider.h"

#include "framework/storage/StorageFactory.h"
#include "liveops/session/LiveOpsTimeProvider.h"

// _storedTicks must stay declared before _offset, which is loaded from it.
DebugTimeProvider::DebugTimeProvider(LiveOpsTimeProvider& clock, StorageFactory& storages)
    : _clock(clock),
      _storedTicks(storages.Create<std::int64_t>("Debug/time_offset", 0)),
      _offset(_storedTicks->Load()) {}

void DebugTimeProvider::SetOffset(TimeSpan offset) {
    _offset = offset;
    _storedTicks->Save(offset.count());
}
