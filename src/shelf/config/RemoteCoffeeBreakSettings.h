#pragma once

#include "retention/coffee/CoffeeBreakSettings.h"

class RemoteConfigProviderFactory;

// Settings from remote values, for games without a coffee break in their configuration. Drop-in replacement
// for GameCoffeeBreakSettings.
class RemoteCoffeeBreakSettings final : public IConfigProvider<CoffeeBreakSettings> {
public:
    explicit RemoteCoffeeBreakSettings(RemoteConfigProviderFactory& remote);

    std::shared_ptr<const CoffeeBreakSettings> GetConfig() override;

private:
    std::unique_ptr<IConfigProvider<CoffeeBreakSettings>> _settings;
    std::unique_ptr<IConfigProvider<bool>> _isEnabled;
};
