#pragma once

#include "core-play/model/LevelData.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

// A set of levels that ships with a program, by index.
class BaseLevelCatalog {
public:
    virtual ~BaseLevelCatalog() = default;

    virtual int Count() const = 0;
    // Null where there is none.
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

// Levels as a text that people can read and compare, a line each. The line above a level may tell its name,
// difficulty and seconds:
//
//     # 1: Intro diff=2 dur=60
//     v1;g=4,3;…
class TextLevelCatalog final : public BaseLevelCatalog {
public:
    explicit TextLevelCatalog(std::string_view levelsText);

    int Count() const override { return static_cast<int>(_entries.size()); }
    // Decodes a level when it is asked for first. One that can't be read is logged and null.
    std::shared_ptr<const LevelData> GetLevel(int index) override;

    // The text of these levels. Absent ones are left out, but keep their numbers. It is written for an editor
    // in which rows count downwards, so dispensers that face up or down come out turned round.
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
