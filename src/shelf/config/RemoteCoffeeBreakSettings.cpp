#include "shelf/config/RemoteCoffeeBreakSettings.h"

#include "framework/config/RemoteConfigProvider.h"

RemoteCoffeeBreakSettings::RemoteCoffeeBreakSettings(RemoteConfigProviderFactory& remote)
    : _settings(remote.Create<CoffeeBreakSettings>("coffee_break_config")),
      _isEnabled(remote.Create<bool>("coffee_break_enabled", true)) {}

std::shared_ptr<const CoffeeBreakSettings> RemoteCoffeeBreakSettings::GetConfig() {
    auto settings = std::make_shared<CoffeeBreakSettings>(*_settings->GetConfig());
    settings->isEnabled = _isEnabled->GetConfig();
    return settings;
}
