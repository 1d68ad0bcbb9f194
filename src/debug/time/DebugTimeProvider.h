#pragma once

#include "framework/storage/IStorage.h"
#include "framework/time/ITimeProvider.h"

#include <cstdint>
#include <memory>

class LiveOpsTimeProvider;
class StorageFactory;

// The game's clock, shifted by a developer. It stays shifted in later runs, until he resets it. What goes by
// the device's clock, such as missions and season, doesn't follow.
class DebugTimeProvider final : public ITimeProvider {
public:
    DebugTimeProvider(LiveOpsTimeProvider& clock, StorageFactory& storages);

    DateTime Now() const override { return _clock.Now() + _offset; }

    TimeSpan Offset() const { return _offset; }
    void SetOffset(TimeSpan offset);

private:
    ITimeProvider& _clock;
    std::unique_ptr<IStorage<std::int64_t>> _storedTicks;
    TimeSpan _offset;
};
