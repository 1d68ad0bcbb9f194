#pragma once

#include "SharedCode/PlayerActions.h"
#include "SharedCode/PlayerModel.h"
#include "SharedCode/StoredRecords.h"
#include "liveops/session/SessionListeners.h"
#include "outside/liveops/VantricClient.h"

// A record stored on the device and mirrored in the player model. If they differ, it is sent to the backend
// after every save and at every session start.
template <class T>
class SyncedValue final : public IStorage<std::shared_ptr<const T>>, public ISessionStartListener {
public:
    using Data = std::shared_ptr<const T>;

    SyncedValue(std::string_view path, Data defaultValue, StorageFactory& storages,
                IPlayerModelBinding<T>& binding, VantricClient& client)
        : _storage(storages.Create(path, std::move(defaultValue))), _binding(binding), _client(client) {}

    Data& Load() override { return _storage->Load(); }
    void Save(Data value) override {
        _storage->Save(std::move(value));
        TrySync();
    }
    // Stores a null record instead of restoring the default.
    void Clear() override { Save(nullptr); }

    void OnSessionStarted() override { TrySync(); }

private:
    void TrySync() {
        const Data data = _storage->Load();
        const PlayerModel* player = _client.GetPlayerModel();
        if (!data || !player) return;
        const Data mirrored = _binding.GetData(*player);
        if (!mirrored || *mirrored != *data) _client.ExecuteAction(_binding.CreateAction(data));
    }

    std::unique_ptr<IStorage<Data>> _storage;
    IPlayerModelBinding<T>& _binding;
    VantricClient& _client;
};
