#pragma once

#include "framework/config/IConfigProvider.h"
#include "ui-framework/navigation/ViewVariants.h"

struct GeneralConfig;

// Selects the variants of views under test, each by a setting of the game configuration.
class LiveOpsVariantKeyProvider final : public IVariantKeyProvider {
public:
    explicit LiveOpsVariantKeyProvider(IConfigProvider<GeneralConfig>& general) : _general(general) {}

    std::optional<std::string> TryGetVariantKey(std::string_view experimentKey) const override;

private:
    IConfigProvider<GeneralConfig>& _general;
};
