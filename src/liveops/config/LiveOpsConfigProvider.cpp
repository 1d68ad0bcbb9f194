/*
 * Searches the toggle, string and numeric lists of the general configuration by name, all through
 * Find(). The specialisations of TryGet() map a C++ type to one of these lists, with float and int
 * both taken from the numeric one. A further type needs its own specialisation, since the template
 * has no general definition.
 */
#include "liveops/config/LiveOpsConfigProvider.h"

#include "SharedCode/Configs/GeneralConfig.h"

#include <limits>

// The first item of that name in one of the lists.
template <class List>
static auto Find(IConfigProvider<GeneralConfig>& general, List GeneralConfigValues::*list,
                 std::string_view name) {
    using Value = decltype((*std::declval<List>())[0]->value);
    // Keeps the configuration alive during the search; the result is a copy of the item's value.
    const auto config = general.GetConfig();
    // The configuration, its values, the list and single items may each be null, which counts as
    // not found.
    if (config && config->config && (*config->config).*list)
        for (const auto& item : *((*config->config).*list))
            if (item && item->name == name) return std::optional<Value>(item->value);
    return std::optional<Value>();
}

std::optional<bool> LiveOpsConfigProvider::TryGetToggle(std::string_view name) const {
    return Find(_general, &GeneralConfigValues::toggle, name);
}

std::optional<std::string> LiveOpsConfigProvider::TryGetString(std::string_view name) const {
    // There are two levels here: no item of that name gives nullopt, while an item without a value
    // still counts as found.
    const auto found = Find(_general, &GeneralConfigValues::string, name);
    if (!found) return std::nullopt;
    return found->value_or("");
}

std::optional<double> LiveOpsConfigProvider::TryGetNumeric(std::string_view name) const {
    return Find(_general, &GeneralConfigValues::numeric, name);
}

template <>
std::optional<bool> LiveOpsConfigProvider::TryGet(std::string_view name) const {
    return TryGetToggle(name);
}
template <>
std::optional<std::string> LiveOpsConfigProvider::TryGet(std::string_view name) const {
    return TryGetString(name);
}
template <>
std::optional<double> LiveOpsConfigProvider::TryGet(std::string_view name) const {
    return TryGetNumeric(name);
}
template <>
std::optional<float> LiveOpsConfigProvider::TryGet(std::string_view name) const {
    const auto number = TryGetNumeric(name);
    if (!number) return std::nullopt;
    return static_cast<float>(*number);
}
template <>
std::optional<int> LiveOpsConfigProvider::TryGet(std::string_view name) const {
    const auto number = TryGetNumeric(name);
    constexpr double lowest = std::numeric_limits<int>::min(), highest = std::numeric_limits<int>::max();
    // The cast drops the fraction, so 2147483647.9 still fits and 2147483648 doesn't. Written as a
    // negation so that NaN, which fails both comparisons, is rejected too.
    if (!number || !(*number > lowest - 1 && *number < highest + 1)) return std::nullopt;
    return static_cast<int>(*number);
}
