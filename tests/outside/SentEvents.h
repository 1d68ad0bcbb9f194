#pragma once

#include "framework/json/Json.h"

#include <filesystem>
#include <fstream>
#include <string>
#include <utility>
#include <vector>

// All events that the game has sent to an analytics service, as `name {"parameter":1}`. Read from the file
// that stands in for the service.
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

// The same, but only the events since the last call.
class NewlySentEvents {
public:
    explicit NewlySentEvents(std::filesystem::path dataFolder, std::string service = "events")
        : _dataFolder(std::move(dataFolder)), _service(std::move(service)) {}

    std::vector<std::string> Take() {
        std::vector<std::string> events = SentEvents(_dataFolder, _service);
        const std::size_t taken = std::exchange(_taken, events.size());
        events.erase(events.begin(), events.begin() + std::ptrdiff_t(taken));
        return events;
    }

private:
    std::filesystem::path _dataFolder;
    std::string _service;
    std::size_t _taken = 0;
};
