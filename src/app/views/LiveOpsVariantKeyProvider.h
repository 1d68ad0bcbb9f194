#pragma once

#include "framework/config/IConfigProvider.h"
#include "ui-framework/navigation/ViewVariants.h"

struct GeneralConfig;

// Which variant of a view this player gets: the game configuration has a switch for each view under test.
class LiveOpsVariantKeyProvider final : public IVariantKeyProvider {
public:
    explicit LiveOpsVariantKeyProvider(IConfigProvider<GeneralConfig>& general) : _general(general) {}

    std::optional<std::string> TryGetVariantKey(std::string_view experimentKey) const override;

private:
    IConfigProvider<GeneralConfig>& _general;
};
