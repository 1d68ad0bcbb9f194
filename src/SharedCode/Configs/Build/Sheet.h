#pragma once

#include <filesystem>
#include <map>
#include <string>
#include <string_view>
#include <vector>

// A designers' sheet. Its first row names the columns.
struct Sheet {
    std::string name;
    std::vector<std::vector<std::string>> rows;

    // Parses comma-separated values. Quoted cells can hold commas, line breaks and doubled quotes; a missing
    // closing quote throws, because it would swallow the rows below.
    static Sheet Parse(std::string name, std::string_view csv);
};

// Sheets by name.
using Sheets = std::map<std::string, Sheet, std::less<>>;

// Loads every .csv file of a folder.
Sheets LoadSheets(const std::filesystem::path& folder);

// An error in the configuration and its location. Unknown fields stay empty; rows count from 1.
struct ConfigFinding {
    std::string sheet;
    std::string key;
    int row = 0;
    std::string column;
    std::string message;
    std::size_t element = 0;  // index in a list, whose elements have a row each

    std::string ToString() const;
};

using ConfigFindings = std::vector<ConfigFinding>;
