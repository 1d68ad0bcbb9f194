#pragma once

#include "engine/core/Kept.h"
#include "framework/config/IRemoteConfigClient.h"
#include "framework/records/Record.h"
#include "framework/storage/StorageFactory.h"

#include <filesystem>
#include <map>
#include <memory>
#include <optional>

// Stand-in for the remote-configuration service. Its values are the members of a JSON file, such as
// {"haptics_enable": true}, which every fetch reads again.
class LocalRemoteConfig final : public IRemoteConfigClient, public Kept {
public:
    LocalRemoteConfig(std::filesystem::path file, StorageFactory& storages);

    Task<> SetSettings(Settings) override { return {}; }
    Task<bool> FetchAndActivate() override;
    Task<> Fetch(TimeSpan cacheExpiration) override;
    Task<bool> Activate() override;

    std::string GetText(std::string_view key) const override;
    DateTime GetLastFetchTime() const override;

private:
    using Values = std::map<std::string, std::string, std::less<>>;
    struct Active {
        Values values;
        DateTime fetchedAt = DateTime::FromUnixSeconds(0);
        RECORD(Active, (values), (fetchedAt, "fetched_at"))
    };

    Values ReadFile() const;

    std::filesystem::path _file;
    std::unique_ptr<IStorage<Active>> _active;
    std::optional<Values> _fetched;
};
