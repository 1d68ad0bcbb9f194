#pragma once

#include <exception>
#include <filesystem>
#include <utility>

// Stand-in for a crash reporting service. Writes its reports to a file.
class CrashReporter {
public:
    explicit CrashReporter(std::filesystem::path file) : _file(std::move(file)) {}

    // For exceptions that the game has caught.
    void Report(const std::exception& error);

private:
    std::filesystem::path _file;
};
