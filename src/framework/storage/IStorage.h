#pragma once

// One value that persists between runs.
template <class T>
class IStorage {
public:
    virtual ~IStorage() = default;

    // Returns the cached value, not a copy: changes in place are seen by later loads, but written only by
    // Save. The reference stays valid for the lifetime of the storage.
    virtual T& Load() = 0;
    virtual void Save(T value) = 0;
    // Resets the value to its default.
    virtual void Clear() = 0;
};
