/*
 * Walks through every entry of both configurations and appends a finding for each value that
 * breaks a rule, without changing the configurations or stopping at the first error. Visit picks a
 * branch by the type of the value at compile time and descends through lists, pointers and
 * records, while a Place keeps track of sheet, key, column and element. Ids are looked up in the
 * libraries of both configurations, and the Check overloads hold the rules for single types.
 */
#include "SharedCode/Configs/Build/ConfigValidation.h"

#include "SharedCode/Configs/ServerGameConfig.h"
#include "SharedCode/Configs/SharedGameConfig.h"
#include "engine/core/TypeName.h"

#include <fmt/format.h>

#include <set>

namespace {

// What an item is called in messages: "Currency" for a CurrencyId.
template <class Id>
constexpr std::string_view KindOf = TypeName<Id>().substr(0, TypeName<Id>().size() - 2);
// For this and the next two types, cutting off "Id" would give "Reward", "JourneyVisual" and
// "InAppProduct".
template <>
constexpr std::string_view KindOf<RewardId> = "RewardId";
template <>
constexpr std::string_view KindOf<JourneyVisualId> = "VisualId";
template <>
constexpr std::string_view KindOf<InAppProductId> = "Product";

// These traits choose the branch in Visit. They match exact types, so another kind of pointer or
// container needs a trait of its own to be visited.
template <class T>
constexpr bool IsLibrary = false;
template <class Info>
constexpr bool IsLibrary<ConfigLibrary<Info>> = true;
template <class T>
constexpr bool IsShared = false;
template <class T>
constexpr bool IsShared<std::shared_ptr<const T>> = true;
template <class T>
constexpr bool IsList = false;
template <class T>
constexpr bool IsList<std::optional<std::vector<T>>> = true;

// Visits all values of a configuration, at any nesting depth, and reports the invalid ones.
class Validation {
public:
    Validation(const SharedGameConfig& shared, const ServerGameConfig& server, ConfigFindings& findings)
        : _shared(shared), _server(server), _findings(findings) {}

    template <class Config>
    void VisitEntries(const Config& config) {
        ForEachMember<Config>([&](const auto& entry) {
            const auto& value = entry.Of(config);
            Place place{.sheet = std::string(entry.jsonName)};
            if constexpr (IsLibrary<std::remove_cvref_t<decltype(value)>>) {
                for (const auto& item : value) {
                    // Entries that aren't libraries keep an empty key, as they hold a single
                    // record.
                    place.key = value.KeyOf(*item).ToString();
                    Visit(place, *item);
                }
            } else {
                Visit(place, value);
            }
        });
    }

private:
    using Place = ConfigFinding;  // without a message

    // The place is passed by value, so what a nested value sets in it doesn't leak back to its
    // siblings. Types that match no branch, such as plain numbers, are passed over.
    template <class T>
    void Visit(Place place, const T& value) {
        if constexpr (StringIdType<T>) {
            // An unset id isn't an error here; where one is required, a Check overload reports it.
            if (value) CheckExists(place, value);
        } else if constexpr (IsList<T>) {
            // The index stays in the place of everything nested in the element, and later serves
            // to find the row in the sheet.
            for (place.element = 0; value && place.element < value->size(); ++place.element)
                Visit(place, (*value)[place.element]);
        } else if constexpr (IsShared<T>) {
            if (value) Visit(place, *value);
        } else if constexpr (AbstractRecord<T>) {
            // Written in one cell, so its members have no columns.
            TypeCodes<T>::ForEach([&]<class Code>(Code) {
                // The static type is only the abstract base, so each registered type is tried, and
                // the members are visited where the cast succeeds.
                const auto* derived = dynamic_cast<const typename Code::Type*>(&value);
                if (!derived) return;
                ForEachMember<typename Code::Type>(
                    [&](const auto& member) { Visit(place, member.Of(*derived)); });
                Check(place, *derived);
            });
        } else if constexpr (Record<T>) {
            Check(place, value);
            ForEachMember<T>([&](const auto& member) {
                place.column = member.name;
                // Columns are written with a capital: the member everyNLevels belongs to the
                // column EveryNLevels. In nested records the innermost member gives the column.
                place.column.front() = char(std::toupper(place.column.front()));
                Visit(place, member.Of(value));
            });
        }
    }

    // An item with this id belongs in the library that has such keys.
    template <class Id>
    void CheckExists(const Place& place, const Id& id) {
        SearchIn(_shared, place, id);
        SearchIn(_server, place, id);
    }
    template <class Config, class Id>
    void SearchIn(const Config& config, const Place& place, const Id& id) {
        ForEachMember<Config>([&]<class Member>(const Member& entry) {
            // Two nested conditions, because Key exists only in libraries; joined with && they
            // wouldn't compile for the other entries.
            if constexpr (IsLibrary<typename Member::ValueType>)
                if constexpr (std::same_as<Id, typename Member::ValueType::Key>) {
                    const auto& library = entry.Of(config);
                    // One missing sheet shouldn't be reported for each of hundreds of levels.
                    const bool isChecked = library.IsSet() || std::same_as<Config, SharedGameConfig>;
                    // Server libraries that aren't set are skipped, whereas shared ones are
                    // searched even then.
                    if (isChecked && !library.Contains(id))
                        Report(place, fmt::format("{} '{}' not found in {}", KindOf<Id>, id.ToString(),
                                                  entry.jsonName));
                }
        });
    }

    // The fallback for types without a rule. Overload resolution prefers the exact overloads
    // below, so adding one is enough to have a type checked.
    void Check(const Place&, const auto&) {}

    void Check(const Place& place, const CurrencyPrice& price) { CheckAmount(place, price.amount); }
    void Check(const Place& place, const RewardCurrency& reward) { CheckAmount(place, reward.count); }
    void Check(const Place& place, const RewardBundle& reward) { CheckAmount(place, reward.count); }

    void Check(const Place& place, const PriceConfigInfo& price) {
        // The cast yields null for the other kinds of price and also for an absent price, so both
        // end here.
        const auto* inApp = dynamic_cast<const InAppProductPrice*>(price.price.get());
        if (!inApp) return;
        // Visit passes over unset ids, so an InApp price without a product has to be looked up
        // here to be reported.
        if (!inApp->productId) CheckExists(In(place, "Price"), inApp->productId);
        const std::string& product = inApp->productId.ToString();
        // Compared only if the product exists, so that an unknown product isn't reported twice.
        if (_shared.inAppProducts.Contains(inApp->productId) && product != price.id.ToString())
            Report(In(place, "Id"),
                   fmt::format(
                       "InApp price id must equal its product id '{}'; purchases are resolved by product id",
                       product));
        if (!price.rewardId) Report(In(place, "RewardId"), "InApp prices must define a RewardId");
    }

    void Check(const Place& place, const BundleConfigInfo& bundle) {
        std::set<BundleId> opened;
        // If A holds B and B holds A, both are reported, each when its own entry is checked.
        if (Contains(bundle, bundle.id, opened)) Report(In(place, "Rewards"), "the bundle contains itself");
    }

    void Check(const Place& place, const SagaMapRewardInfo& reward) {
        CheckAmount(In(place, "EveryNLevels"), reward.everyNLevels);
        // Visit accepts an unset id, so a required reward needs this check.
        CheckIsSet(In(place, "RewardId"), reward.rewardId);
    }

    void Check(const Place& place, const BeginnerBonusConfig& bonus) {
        CheckAmount(In(place, "TargetNumberOfGames"), bonus.targetNumberOfGames);
    }

    void Check(const Place& place, const CollectEventConfigInfo& event) {
        if (event.duration == TimeSpan::zero()) Report(In(place, "Duration"), "the event would never run");
        if (!event.tiers || event.tiers->empty()) Report(In(place, "Tiers"), "the event has no tiers");
    }
    void Check(const Place& place, const CollectEventTierInfo& tier) {
        CheckAmount(In(place, "Required"), tier.required);
        CheckIsSet(In(place, "RewardId"), tier.rewardId);
    }

    void Check(const Place& place, const LevelProgressionConfig& progression) {
        std::size_t levels = 0;
        // Counts the levels of all banks together. Unknown banks add nothing here, as Visit
        // reports their ids.
        for (const LevelsBankId& id : progression.banks.value_or(std::vector<LevelsBankId>()))
            if (const auto bank = _server.levelsBanks.Find(id); bank && bank->levels)
                levels += bank->levels->size();
        // With banks of 30 and 20 levels, 0 to 50 are accepted and 51 is reported.
        if (progression.loopFromLevel < 0 || progression.loopFromLevel > std::int64_t(levels))
            Report(In(place, "LoopFromLevel"), fmt::format("there is no level {}, the last one is {}",
                                                           progression.loopFromLevel, levels));
    }

    void CheckAmount(const Place& place, int amount) {
        if (amount < 1) Report(place, fmt::format("{} is less than 1", amount));
    }
    void CheckIsSet(const Place& place, const RewardId& reward) {
        if (!reward) Report(place, "the reward is missing");
    }

    // Whether `wanted` is nested anywhere in the bundle. `opened` holds the visited bundles, to end cycles.
    bool Contains(const BundleConfigInfo& bundle, const BundleId& wanted, std::set<BundleId>& opened) const {
        // A bundle that was opened before is not searched again, even if it is reached by another
        // way, since its first search covers all it holds.
        if (!opened.insert(bundle.id).second || !bundle.rewards) return false;
        return std::ranges::any_of(*bundle.rewards, [&](const auto& reward) {
            const auto* inner = dynamic_cast<const RewardBundle*>(reward.get());
            if (!inner) return false;
            const auto info = _shared.bundleConfig.Find(inner->bundle);
            // The id is compared before descending. The wanted bundle is in the opened set from
            // the first call, so opening it again would only return false.
            return inner->bundle == wanted || (info && Contains(*info, wanted, opened));
        });
    }

    // Changes its own copy, so the place of the caller can be used for further findings.
    static Place In(Place place, const char* column) {
        place.column = column;
        return place;
    }
    void Report(Place place, std::string message) {
        place.message = std::move(message);
        _findings.push_back(std::move(place));
    }

    const SharedGameConfig& _shared;
    const ServerGameConfig& _server;
    ConfigFindings& _findings;
};

}  // namespace

void BuildTimeValidate(const SharedGameConfig& shared, const ServerGameConfig& server,
                       ConfigFindings& findings) {
    // One object sees both configurations, because an id in one may belong to a library in the
    // other.
    Validation validation(shared, server, findings);
    validation.VisitEntries(shared);
    validation.VisitEntries(server);
}
