#pragma once

#include "core-play/model/LevelData.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

// Levels that ship with the program, by index.
class BaseLevelCatalog {
public:
    virtual ~BaseLevelCatalog() = default;

    virtual int Count() const = 0;
    // nullptr if there is no such level.
    virtual std::shared_ptr<const LevelData> GetLevel(int index) = 0;
};

class LevelCatalog final : public BaseLevelCatalog {
public:
    explicit LevelCatalog(std::vector<std::shared_ptr<const LevelData>> levels = {})
        : _levels(std::move(levels)) {}

    int Count() const override { return static_cast<int>(_levels.size()); }
    std::shared_ptr<const LevelData> GetLevel(int index) override;

private:
    std::vector<std::shared_ptr<const LevelData>> _levels;
};

// Levels as readable text, one per line. The line above a level may give its name, difficulty and duration in
// seconds:
//
//     # 1: Intro diff=2 dur=60
//     v1;g=4,3;…
class TextLevelCatalog final : public BaseLevelCatalog {
public:
    explicit TextLevelCatalog(std::string_view levelsText);

    int Count() const override { return static_cast<int>(_entries.size()); }
    // Levels are decoded lazily. Returns nullptr and logs an error if one can't be read.
    std::shared_ptr<const LevelData> GetLevel(int index) override;

    // Formats levels as text for an editor that counts rows downwards, so vertical dispensers are flipped.
    // Missing levels are skipped but keep their numbers.
    static std::string FormatCatalog(const std::vector<std::shared_ptr<const LevelData>>& levels,
                                     std::string_view sourceName = {});

private:
    struct LevelEntry {
        std::string line;
        std::string name;
        int difficulty = 0;
        int duration = 0;
        int lineNumber = 0;
        std::shared_ptr<const LevelData> decoded;
    };

    static void ReadHeader(std::string_view header, LevelEntry& next);

    std::vector<LevelEntry> _entries;
};
