/*
 * Builds the view of a reward in a named style. Create() normalises the name and asks Find() for
 * the entry of the reward's asset id, then lets that entry's add function build the view under the
 * parent. A style that lacks the asset leads to a second search in "default", logged as a warning
 * if it succeeds and as an error if it doesn't.
 */
#include "shelf/rewards/RewardLibrary.h"

#include "engine/core/Log.h"
#include "engine/core/Strings.h"

#include <algorithm>

constexpr std::string_view DefaultStyle = "default";

const RewardStyleLibrary::Item* RewardLibrary::Find(std::string_view style, const RewardInfo& reward) const {
    const auto library = std::ranges::find(_styles, style, &RewardStyleLibrary::style);
    if (library == _styles.end()) return nullptr;
    const bool isCurrency = std::holds_alternative<CurrencyRewardInfo>(reward);
    // Currencies and bundles are searched apart, so the same id in the other list doesn't match.
    const auto& items = isCurrency ? library->currencyRewards : library->bundleRewards;
    const auto item = std::ranges::find(items, GetAssetId(reward), &RewardStyleLibrary::Item::assetId);
    return item == items.end() ? nullptr : &*item;
}

RewardView* RewardLibrary::Create(SceneObject& parent, const RewardInfo& reward, std::string_view style,
                                  UIRect::Settings place) const {
    std::string name = InLowerCase(Trimmed(style));
    if (name.empty()) name = DefaultStyle;
    const auto* item = Find(name, reward);
    // The name is compared first so that "default" isn't searched twice; the assignment then
    // replaces the null item.
    if (!item && name != DefaultStyle && (item = Find(DefaultStyle, reward)))
        Log::Warning("[RewardLibrary] no '{}' entry for AssetId '{}', falling back to 'default'", name,
                     GetAssetId(reward));
    if (item) return &item->add(parent, reward, place);
    Log::Error("[RewardLibrary] no reward entry for AssetId '{}' with style '{}'", GetAssetId(reward), name);
    return nullptr;
}
