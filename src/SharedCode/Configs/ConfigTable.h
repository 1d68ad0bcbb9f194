#pragma once

#include "SharedCode/Configs/ConfigLibrary.h"
#include "framework/records/TypeSerializer.h"

// A library in the binary format: its size, or -1 if it is unset, and the member lists of its items.
namespace TypeSerializer {

template <class Info>
void SerializeTable(TaggedBinaryWriter& writer, const ConfigLibrary<Info>& library) {
    if (!library.IsSet()) return writer.Signed(-1);
    writer.Count(library.Size());
    for (const auto& item : library) SerializeMembers(writer, *item);
}

template <class Info>
void DeserializeTable(TaggedBinaryReader& reader, ConfigLibrary<Info>& library) {
    const auto count = reader.Count();
    typename ConfigLibrary<Info>::Items items;
    for (std::size_t left = count.value_or(0); left > 0; --left) {
        auto item = std::make_shared<Info>();
        DeserializeMembers(reader, *item);
        items.push_back(std::move(item));
    }
    library = count ? ConfigLibrary<Info>(std::move(items)) : ConfigLibrary<Info>();
}

}  // namespace TypeSerializer
