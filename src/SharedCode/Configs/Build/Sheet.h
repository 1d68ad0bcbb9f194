#pragma once

#include <filesystem>
#include <map>
#include <string>
#include <string_view>
#include <vector>

// A sheet as designers write it. Its first row names the columns.
struct Sheet {
    std::string name;
    std::vector<std::vector<std::string>> rows;

    // Comma-separated values; cells in quotes may hold commas, line ends and doubled quotes.
    // Throws when a quote never ends, for it would swallow the rows below.
    static Sheet Parse(std::string name, std::string_view csv);
};

// The sheets by their name.
using Sheets = std::map<std::string, Sheet, std::less<>>;

// Every .csv file of a folder.
Sheets LoadSheets(const std::filesystem::path& folder);

// One thing that is wrong with the configuration, and where. What isn't known stays empty; the first row
// is 1.
struct ConfigFinding {
    std::string sheet;
    std::string key;
    int row = 0;
    std::string column;
    std::string message;

    std::string ToString() const;
};

using ConfigFindings = std::vector<ConfigFinding>;
