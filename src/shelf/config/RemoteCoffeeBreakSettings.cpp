/*
 * Builds the settings from two remote values, one for the whole record and one for its switch.
 */
#include "shelf/config/RemoteCoffeeBreakSettings.h"

#include "framework/config/RemoteConfigProvider.h"

// _defaults must be initialized first, because _settings receives the same pointer.
RemoteCoffeeBreakSettings::RemoteCoffeeBreakSettings(const RemoteConfigProviderFactory& remote,
                                                     CoffeeBreakSettings defaults)
    : _defaults(std::make_shared<const CoffeeBreakSettings>(std::move(defaults))),
      _settings(remote.Create<CoffeeBreakSettings>("coffee_break_config", _defaults)),
      _isEnabled(remote.Create<bool>("coffee_break_enabled", true)) {}

std::shared_ptr<const CoffeeBreakSettings> RemoteCoffeeBreakSettings::GetConfig() {
    const auto remote = _settings->GetConfig();  // can be null
    // Copied because the shared record is const. The separate switch then overrides isEnabled,
    // whichever record it came from.
    auto settings = std::make_shared<CoffeeBreakSettings>(remote ? *remote : *_defaults);
    settings->isEnabled = _isEnabled->GetConfig();
    return settings;
}
