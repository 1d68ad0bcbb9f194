/*
 * Chooses tagged binary as the storage form of records shared with the backend. Setting
 * IsSharedWithBackend to true for a type enables the StorageForm specialization below for shared
 * pointers to it; for other types the constraint fails and this form doesn't apply.
 */
#pragma once

#include "engine/core/Log.h"
#include "framework/records/TaggedBinary.h"
#include "framework/storage/StorageFactory.h"

// The trait needs only the names of these types, so their headers aren't included.
struct InventoryData;
struct JourneyData;
struct LevelProgressionLevelsData;
struct LevelProgressionState;
struct UaInfo;

// Records shared with the backend are stored in the binary format. Include this wherever one is stored.
template <class T>
constexpr bool IsSharedWithBackend = false;
template <>
inline constexpr bool IsSharedWithBackend<InventoryData> = true;
template <>
inline constexpr bool IsSharedWithBackend<JourneyData> = true;
template <>
inline constexpr bool IsSharedWithBackend<LevelProgressionLevelsData> = true;
template <>
inline constexpr bool IsSharedWithBackend<LevelProgressionState> = true;
template <>
inline constexpr bool IsSharedWithBackend<UaInfo> = true;

template <class T>
requires IsSharedWithBackend<T>
struct StorageForm<std::shared_ptr<const T>> {
    using Stored = std::shared_ptr<const T>;
    static constexpr std::string_view Extension = ".bin";
    static constexpr bool ClearDeletes = true;

    // Must use the same BinaryForm as Read, which parses what this returns.
    static std::string Write(const Stored& value) { return ToTaggedBinary(value, BinaryForm::Persisted); }
    static std::optional<Stored> Read(std::string_view contents) {
        try {
            return FromTaggedBinary<Stored>(contents, BinaryForm::Persisted);
        } catch (const TaggedBinaryError& error) {
            // Unreadable contents are logged and reported as nullopt, which stays distinct from a
            // stored null pointer. Exceptions of other types pass through to the caller.
            Log::Warning("[Storage] {}", error.what());
            return std::nullopt;
        }
    }
};
