#pragma once

#include "framework/json/Json.h"

namespace Json {

template <class T>
JsonValue WriteWhole(const T& value) {
    if constexpr (Record<T>) {
        JsonValue json = JsonValue::object();
        ForEachMember<T>(
            [&](const auto& member) { json[std::string(member.jsonName)] = WriteWhole(member.Of(value)); });
        return json;
    } else if constexpr (JsonList<T> && !std::same_as<T, std::string>) {
        JsonValue json = JsonValue::array();
        for (const auto& item : value) json.push_back(WriteWhole(item));
        return json;
    } else {
        return Write(value);
    }
}

// Includes zero values, because earlier versions of the game expect every field in the preferences.
template <class T>
std::string SerializeWhole(const T& value) {
    return Print(WriteWhole(value));
}

}  // namespace Json
