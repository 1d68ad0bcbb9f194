#pragma once

#include "framework/records/TaggedBinary.h"

#include <filesystem>
#include <map>
#include <memory>
#include <string>
#include <string_view>

struct GameLocalizations;
struct ServerGameConfig;
struct SharedGameConfig;

// The built game configuration as one file: the bytes of each entry under its name.
//
//     const GameConfigArchive archive = GameConfigArchive::Load(folder / "content/GameConfig.bin");
//     const auto config = archive.LoadShared();
class GameConfigArchive {
public:
    // Both throw TaggedBinaryError for a file that is missing, damaged or of another game.
    static GameConfigArchive Load(const std::filesystem::path& file);
    static GameConfigArchive FromBytes(std::string_view bytes);
    std::string ToBytes() const;

    // Loads the configuration as sent to clients, or in full with BinaryForm::Persisted. Missing optional
    // entries keep their defaults; a missing required entry throws a TaggedBinaryError.
    std::shared_ptr<const SharedGameConfig> LoadShared(BinaryForm form = BinaryForm::SendOverNetwork) const;
    std::shared_ptr<const ServerGameConfig> LoadServer() const;
    std::shared_ptr<const GameLocalizations> LoadLocalizations() const;

    // For clients, use BinaryForm::SendOverNetwork: it omits everything that only the backend may know.
    void Store(const SharedGameConfig& config, BinaryForm form = BinaryForm::Persisted);
    void Store(const ServerGameConfig& config);
    void Store(const GameLocalizations& localizations);

private:
    const std::string* Find(std::string_view entry, bool isRequired) const;
    template <class Config>
    std::shared_ptr<const Config> LoadEntries(BinaryForm form) const;
    template <class Config>
    void StoreEntries(const Config& config, BinaryForm form);

    std::map<std::string, std::string, std::less<>> _entries;
};
