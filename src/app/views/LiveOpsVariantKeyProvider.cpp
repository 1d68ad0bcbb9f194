/*
 * Maps two experiment keys to variant names through flags of the general configuration. Without a
 * configuration the flag counts as off, which gives the control or the owl variant; other keys
 * give nullopt.
 */
#include "app/views/LiveOpsVariantKeyProvider.h"

#include "SharedCode/Configs/GeneralConfig.h"
#include "screens/home/HomeScreen.h"

std::optional<std::string> LiveOpsVariantKeyProvider::TryGetVariantKey(std::string_view experimentKey) const {
    const auto general = _general.GetConfig();
    if (experimentKey == "pack_reward_view")
        return general && general->dailyRewardNewView ? "new_view" : "control";
    if (experimentKey == HomeLayoutKey)
        return general && general->homeScreenNewView ? HomeWithRoad : HomeWithOwl;
    return std::nullopt;
}
