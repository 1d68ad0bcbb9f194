#pragma once

#include "framework/json/Json.h"

#include <filesystem>
#include <fstream>
#include <string>
#include <vector>

// What the game has told an analytics service so far, in the file that stands in for it:
// `name {"parameter":1}`.
inline std::vector<std::string> SentEvents(const std::filesystem::path& dataFolder,
                                           const std::string& service = "events") {
    std::vector<std::string> events;
    std::ifstream file(dataFolder / "Analytics" / (service + ".jsonl"));
    for (std::string line; std::getline(file, line);) {
        const JsonValue event = Json::Parse(line).Value();
        if (!event.contains("event")) continue;
        events.push_back(event["event"].get<std::string>());
        if (event.contains("parameters")) events.back() += " " + Json::Print(event["parameters"]);
    }
    return events;
}
