#pragma once

// One value that outlives the run.
template <class T>
class IStorage {
public:
    virtual ~IStorage() = default;

    // The value itself, not a copy: who changes it in place changes what later loads give, and the file only
    // with the next Save. It stays at its address for the life of the storage.
    virtual T& Load() = 0;
    virtual void Save(T value) = 0;
    // The next Load gives the default again.
    virtual void Clear() = 0;
};
