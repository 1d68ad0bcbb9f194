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

    // The configuration that a client gets; with BinaryForm::Persisted what the backend itself works with.
    // Entries that the archive may leave out keep their defaults; TaggedBinaryError when one is missing that
    // it has to hold.
    std::shared_ptr<const SharedGameConfig> LoadShared(BinaryForm form = BinaryForm::SendOverNetwork) const;
    std::shared_ptr<const ServerGameConfig> LoadServer() const;
    std::shared_ptr<const GameLocalizations> LoadLocalizations() const;

    // Clients are sent BinaryForm::SendOverNetwork, without what only the backend knows.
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
