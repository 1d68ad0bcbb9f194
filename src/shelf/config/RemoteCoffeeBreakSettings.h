#pragma once

#include "retention/coffee/CoffeeBreakSettings.h"

class RemoteConfigProviderFactory;

// Settings from remote values, for games without a coffee break in their configuration. Drop-in replacement
// for GameCoffeeBreakSettings.
class RemoteCoffeeBreakSettings final : public IConfigProvider<CoffeeBreakSettings> {
public:
    // The defaults apply while there are no remote values.
    explicit RemoteCoffeeBreakSettings(const RemoteConfigProviderFactory& remote,
                                       CoffeeBreakSettings defaults = {});

    std::shared_ptr<const CoffeeBreakSettings> GetConfig() override;

private:
    std::shared_ptr<const CoffeeBreakSettings> _defaults;
    std::unique_ptr<IConfigProvider<CoffeeBreakSettings>> _settings;
    std::unique_ptr<IConfigProvider<bool>> _isEnabled;
};
