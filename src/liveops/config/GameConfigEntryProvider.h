/*
 * Picks one entry out of the whole configuration each time it is asked, so callers follow a change
 * of configuration.
 */
#pragma once

#include "SharedCode/Configs/SharedGameConfig.h"
#include "framework/config/IConfigProvider.h"

// One entry of the current game configuration; null while there is none.
template <class Entry>
class GameConfigEntryProvider final : public IConfigProvider<Entry> {
public:
    GameConfigEntryProvider(Entry SharedGameConfig::*entry, IConfigProvider<SharedGameConfig>& gameConfig)
        : _entry(entry), _gameConfig(gameConfig) {}

    std::shared_ptr<const Entry> GetConfig() override {
        const auto config = _gameConfig.GetConfig();
        // Points to the entry but shares ownership of the whole configuration, which therefore
        // lives as long as anyone holds the entry.
        return config ? std::shared_ptr<const Entry>(config, &((*config).*_entry)) : nullptr;
    }

private:
    Entry SharedGameConfig::*_entry;
    IConfigProvider<SharedGameConfig>& _gameConfig;
};
