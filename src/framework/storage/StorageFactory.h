#pragma once

#include "engine/core/Guard.h"
#include "engine/core/Log.h"
#include "engine/device/DataFile.h"
#include "framework/json/Json.h"
#include "framework/storage/IStorage.h"

#include <filesystem>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <utility>

// File format of a type: JSON unless specialised. In every format, an empty file means no value.
template <class T>
struct StorageForm {
    static constexpr std::string_view Extension = ".json";
    static constexpr bool ClearDeletes = false;  // or else empties the file

    static std::string Write(const T& value) { return Json::Serialize(value); }
    static std::optional<T> Read(std::string_view contents) {
        auto value = Json::Deserialize<T>(contents);
        if (value) return std::move(value).Value();
        return std::nullopt;
    }
};

// Caches a value in memory and writes it through to its file.
template <class T>
class FileStorage final : public IStorage<T> {
public:
    FileStorage(std::filesystem::path path, T defaultValue)
        : _file(std::move(path)), _default(std::move(defaultValue)), _value(_default) {}

    T& Load() override {
        if (!_isLoaded) Read();
        return _value;
    }
    void Save(T value) override {
        _value = std::move(value);
        Write(StorageForm<T>::Write(_value));
    }
    void Clear() override {
        _value = _default;
        Write({});
        if (StorageForm<T>::ClearDeletes) _file.Delete();
    }

private:
    // After a failed read the value in memory applies, and the next Load tries again.
    void Read() {
        std::string contents;
        _isLoaded = Guarded("Storage", [&] { contents = _file.Read(); });
        _keepsFile = !_isLoaded;
        if (contents.find_first_not_of(" \t\r\n") == std::string::npos || contents == "null") return;
        if (std::optional<T> value = StorageForm<T>::Read(contents)) {
            _value = *std::move(value);
            return;
        }
        _keepsFile = true;
        Log::Warning("[Storage] {} cannot be read and is treated as empty", _file.Path().string());
    }
    void Write(std::string contents) {
        std::exchange(_keepsFile, false) ? _file.WriteAnew(std::move(contents))
                                         : _file.Write(std::move(contents));
        _isLoaded = true;
    }

    DataFile _file;
    const T _default;
    T _value;
    bool _isLoaded = false;
    bool _keepsFile = false;  // unreadable contents: the next write keeps them in a backup
};

// Creates storages in the game's data folder: Create<Stats>("Stats/stats", {}) uses Stats/stats.json. Two
// storages with the same path share the file, but not the cached value.
class StorageFactory {
public:
    explicit StorageFactory(std::filesystem::path dataFolder) : _dataFolder(std::move(dataFolder)) {}

    template <class T>
    std::unique_ptr<IStorage<T>> Create(std::string_view path, T defaultValue) const {
        return std::make_unique<FileStorage<T>>(PathOf(path, StorageForm<T>::Extension),
                                                std::move(defaultValue));
    }

private:
    std::filesystem::path PathOf(std::string_view path, std::string_view extension) const {
        std::string name(path);
        if (!name.ends_with(extension)) name += extension;
        return _dataFolder / name;
    }

    std::filesystem::path _dataFolder;
};
