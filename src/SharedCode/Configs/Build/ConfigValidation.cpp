#include "SharedCode/Configs/Build/ConfigValidation.h"

#include "SharedCode/Configs/ServerGameConfig.h"
#include "SharedCode/Configs/SharedGameConfig.h"

#include <fmt/format.h>

#include <set>

namespace {

// Adds findings about the items of one sheet.
class Reporter {
public:
    Reporter(std::string sheet, ConfigFindings& findings) : _sheet(std::move(sheet)), _findings(findings) {}

    template <class Id>
    void operator()(const Id& item, std::string column, std::string message) const {
        _findings.push_back({.sheet = _sheet,
                             .key = item.ToString(),
                             .column = std::move(column),
                             .message = std::move(message)});
    }
    // Reports "Level 'x' not found in Levels" if the library doesn't contain the id.
    template <class Item, class Id, class Info>
    void Missing(const Item& item, std::string column, std::string_view kind, const Id& id,
                 const ConfigLibrary<Info>& library, std::string_view libraryName) const {
        if (!library.Contains(id))
            (*this)(item, std::move(column),
                    fmt::format("{} '{}' not found in {}", kind, id.ToString(), libraryName));
    }

private:
    std::string _sheet;
    ConfigFindings& _findings;
};

void ValidateRewards(const SharedGameConfig& config, const std::optional<PlayerRewards>& rewards,
                     const auto& owner, const Reporter& report) {
    if (!rewards) return;
    for (const auto& reward : *rewards) {
        if (const auto* currency = dynamic_cast<const RewardCurrency*>(reward.get()))
            report.Missing(owner, "Rewards", "Currency", currency->id, config.currencies, "Currencies");
        else if (const auto* bundle = dynamic_cast<const RewardBundle*>(reward.get()))
            report.Missing(owner, "Rewards", "Bundle", bundle->bundle, config.bundleConfig, "BundleConfig");
    }
}

// Whether `wanted` is nested anywhere in the bundle. `opened` holds the visited bundles, to end cycles.
bool Contains(const SharedGameConfig& config, const BundleConfigInfo& bundle, const BundleId& wanted,
              std::set<BundleId>& opened) {
    if (!opened.insert(bundle.id).second || !bundle.rewards) return false;
    return std::ranges::any_of(*bundle.rewards, [&](const auto& reward) {
        const auto* inner = dynamic_cast<const RewardBundle*>(reward.get());
        if (!inner) return false;
        const auto info = config.bundleConfig.Find(inner->bundle);
        return inner->bundle == wanted || (info && Contains(config, *info, wanted, opened));
    });
}

void ValidateInAppPrice(const SharedGameConfig& config, const PriceConfigInfo& price,
                        const InAppProductPrice& inApp, const Reporter& report) {
    const InAppProductId& product = inApp.productId;
    if (!config.inAppProducts.Contains(product))
        report(price.id, "Price", fmt::format("Product '{}' not found in InAppProducts", product.ToString()));
    else if (product.ToString() != price.id.ToString())
        report(
            price.id, "Id",
            fmt::format("InApp price id must equal its product id '{}'; purchases are resolved by product id",
                        product.ToString()));
    if (!price.rewardId) report(price.id, "RewardId", "InApp prices must define a RewardId");
}

void ValidatePrices(const SharedGameConfig& config, const Reporter& report) {
    for (const auto& price : config.pricesConfig) {
        if (const auto* inApp = dynamic_cast<const InAppProductPrice*>(price->price.get()))
            ValidateInAppPrice(config, *price, *inApp, report);
        else if (const auto* currency = dynamic_cast<const CurrencyPrice*>(price->price.get()))
            report.Missing(price->id, "Price", "Currency", currency->id, config.currencies, "Currencies");
    }
}

template <class T>
constexpr bool IsSharedRecord = false;
template <Record T>
constexpr bool IsSharedRecord<std::shared_ptr<const T>> = true;
template <class T>
constexpr bool IsList = false;
template <class T>
constexpr bool IsList<std::optional<std::vector<T>>> = true;

// Calls visit(column, id) for every reward id in a value, at any nesting depth.
template <class T, class Visitor>
void VisitRewardIds(std::string_view column, const T& value, const Visitor& visit) {
    if constexpr (std::same_as<T, RewardId>) {
        if (value) visit(column, value);
    } else if constexpr (Record<T>) {
        ForEachMember<T>(
            [&](const auto& member) { VisitRewardIds(member.jsonName, member.Of(value), visit); });
    } else if constexpr (IsSharedRecord<T>) {
        if (value) VisitRewardIds(column, *value, visit);
    } else if constexpr (IsList<T>) {
        if (value)
            for (const auto& each : *value) VisitRewardIds(column, each, visit);
    }
}

// Reward ids occur in many sheets, so this searches all entries for them.
void ValidateRewardIds(const SharedGameConfig& config, ConfigFindings& findings) {
    const auto check = [&](std::string_view sheet, const std::string& key, const auto& record) {
        VisitRewardIds("", record, [&](std::string_view column, const RewardId& id) {
            if (config.rewardsConfig.Contains(id)) return;
            std::string header(column);
            header.front() = char(std::toupper(header.front()));
            findings.push_back(
                {.sheet = std::string(sheet),
                 .key = key,
                 .column = std::move(header),
                 .message = fmt::format("RewardId '{}' not found in RewardsConfig", id.ToString())});
        });
    };
    ForEachMember<SharedGameConfig>([&](const auto& entry) {
        const auto& value = entry.Of(config);
        if constexpr (Record<std::remove_cvref_t<decltype(value)>>) {
            check(entry.jsonName, "", value);
        } else {
            for (const auto& item : value) {
                using Info = std::remove_cvref_t<decltype(*item)>;
                if constexpr (!std::same_as<Info, RewardsConfigInfo>)
                    check(entry.jsonName, std::get<0>(MembersOf<Info>).Of(*item).ToString(), *item);
            }
        }
    });
}

}  // namespace

void BuildTimeValidate(const SharedGameConfig& config, ConfigFindings& findings) {
    ValidateRewardIds(config, findings);
    ValidatePrices(config, {"PricesConfig", findings});

    const Reporter aboutRewards("RewardsConfig", findings);
    for (const auto& list : config.rewardsConfig)
        ValidateRewards(config, list->rewards, list->id, aboutRewards);

    const Reporter aboutBundles("BundleConfig", findings);
    for (const auto& bundle : config.bundleConfig) {
        ValidateRewards(config, bundle->rewards, bundle->id, aboutBundles);
        std::set<BundleId> opened;
        if (Contains(config, *bundle, bundle->id, opened))
            aboutBundles(bundle->id, "Rewards", "the bundle contains itself");
    }
}

void BuildTimeValidate(const ServerGameConfig& config, ConfigFindings& findings) {
    const Reporter aboutJourneys("JourneyConfigs", findings);
    for (const auto& journey : config.journeyConfigs) {
        if (journey->visualId && config.journeyVisuals.IsSet())
            aboutJourneys.Missing(journey->id, "VisualId", "VisualId", journey->visualId,
                                  config.journeyVisuals, "JourneyVisuals");
        if (journey->levelsBank)
            aboutJourneys.Missing(journey->id, "LevelsBank", "LevelsBank", journey->levelsBank,
                                  config.levelsBanks, "LevelsBanks");
        if (journey->milestoneConfig)
            aboutJourneys.Missing(journey->id, "MilestoneConfig", "MilestoneConfig", journey->milestoneConfig,
                                  config.journeyMilestoneConfigs, "JourneyMilestoneConfigs");
    }

    const Reporter aboutBanks("LevelsBanks", findings);
    for (const auto& bank : config.levelsBanks)
        if (bank->levels && config.levels.IsSet())
            for (const LevelId& level : *bank->levels)
                aboutBanks.Missing(bank->id, "Levels", "Level", level, config.levels, "Levels");
}
