/*
 * Converts between configuration objects and a single file of named entries. Loading checks the
 * magic bytes and splits the rest into entries, whose contents stay undecoded until one of the
 * Load methods for a configuration asks for them. Those methods and the Store overloads share two
 * templates, which walk the members of a configuration and treat each one as an entry. The file's
 * outer layer is always in the Persisted form; the form passed by callers applies only to the
 * contents of the entries.
 */
#include "SharedCode/Configs/GameConfigArchive.h"

#include "SharedCode/BrindlemoorGlobalOptions.h"
#include "SharedCode/Configs/ConfigTable.h"
#include "SharedCode/Configs/GameLocalizations.h"
#include "SharedCode/Configs/ServerGameConfig.h"
#include "SharedCode/Configs/SharedGameConfig.h"

#include <fstream>
#include <sstream>

// The pointer refers to the string inside the map, so it is valid only while the archive keeps
// that entry unchanged.
const std::string* GameConfigArchive::Find(std::string_view entry, bool isRequired) const {
    const auto found = _entries.find(entry);
    if (found != _entries.end()) return &found->second;
    if (isRequired) throw TaggedBinaryError(fmt::format("The game configuration has no entry {}", entry));
    return nullptr;
}

template <class Config>
std::shared_ptr<const Config> GameConfigArchive::LoadEntries(BinaryForm form) const {
    auto config = std::make_shared<Config>();
    ForEachMember<Config>([&]<class Member>(const Member& entry) {
        // The InArchive attribute on a member decides whether a missing entry throws or gives
        // null.
        const std::string* const bytes = Find(entry.jsonName, Member::template Has<InArchive>);
        // The member keeps the value that its default initialiser gave it.
        if (!bytes) return;
        TaggedBinaryReader reader(*bytes, form);
        // A single record is stored as a bare member list, whereas a library has its item count in
        // front. StoreEntries must make the same choice.
        if constexpr (Record<typename Member::ValueType>)
            TypeSerializer::DeserializeMembers(reader, entry.Of(*config));
        else
            TypeSerializer::DeserializeTable(reader, entry.Of(*config));
        // Bytes left over mean that the entry does not match the type it was read as.
        reader.ExpectEnd();
    });
    return config;
}

template <class Config>
void GameConfigArchive::StoreEntries(const Config& config, BinaryForm form) {
    ForEachMember<Config>([&]<class Member>(const Member& entry) {
        TaggedBinaryWriter writer(form);
        if constexpr (Record<typename Member::ValueType>)
            TypeSerializer::SerializeMembers(writer, entry.Of(config));
        else
            TypeSerializer::SerializeTable(writer, entry.Of(config));
        // Storing again replaces the entry. Entries of other configurations stay, so one archive
        // can hold the shared, server and localization entries together.
        _entries.insert_or_assign(std::string(entry.jsonName), writer.Take());
    });
}

std::shared_ptr<const SharedGameConfig> GameConfigArchive::LoadShared(BinaryForm form) const {
    return LoadEntries<SharedGameConfig>(form);
}
std::shared_ptr<const ServerGameConfig> GameConfigArchive::LoadServer() const {
    return LoadEntries<ServerGameConfig>(BinaryForm::Persisted);
}
std::shared_ptr<const GameLocalizations> GameConfigArchive::LoadLocalizations() const {
    return LoadEntries<GameLocalizations>(BinaryForm::Persisted);
}

void GameConfigArchive::Store(const SharedGameConfig& config, BinaryForm form) {
    StoreEntries(config, form);
}
void GameConfigArchive::Store(const ServerGameConfig& config) {
    StoreEntries(config, BinaryForm::Persisted);
}
void GameConfigArchive::Store(const GameLocalizations& localizations) {
    StoreEntries(localizations, BinaryForm::Persisted);
}

GameConfigArchive GameConfigArchive::Load(const std::filesystem::path& file) {
    std::ifstream stream(file, std::ios::binary);
    std::ostringstream bytes;
    // Inserting an empty stream buffer sets the fail bit, so an empty file is reported here as
    // unreadable, before the check for magic bytes.
    if (!stream || !(bytes << stream.rdbuf()))
        throw TaggedBinaryError(fmt::format("Cannot read the game configuration {}", file.string()));
    return FromBytes(std::move(bytes).str());
}

GameConfigArchive GameConfigArchive::FromBytes(std::string_view bytes) {
    // Checked first, so that the reader never tries to interpret a file of another kind.
    if (!bytes.starts_with(BrindlemoorGlobalOptions::GameMagic))
        throw TaggedBinaryError("Not a game configuration: the magic bytes are missing");
    bytes.remove_prefix(BrindlemoorGlobalOptions::GameMagic.size());

    GameConfigArchive archive;
    TaggedBinaryReader reader(bytes, BinaryForm::Persisted);
    for (std::size_t left = reader.Count().value_or(0); left > 0; --left) {
        // The name is read in its own statement because the order in which function arguments are
        // evaluated is not fixed, and the name comes before the bytes.
        std::string name(reader.Text().value_or(std::string_view()));
        // If a name occurs twice, emplace keeps the first entry, unlike StoreEntries, which
        // overwrites.
        archive._entries.emplace(std::move(name), reader.Text().value_or(std::string_view()));
    }
    reader.ExpectEnd();
    return archive;
}

// Two entries give the magic bytes, the count 2, then name, bytes, name, bytes. The map is sorted
// by name, so the order does not depend on the order of the Store calls.
std::string GameConfigArchive::ToBytes() const {
    TaggedBinaryWriter writer(BinaryForm::Persisted);
    writer.Count(_entries.size());
    for (const auto& [name, bytes] : _entries) {
        writer.Text(name);
        writer.Text(bytes);
    }
    return std::string(BrindlemoorGlobalOptions::GameMagic) + writer.Take();
}
