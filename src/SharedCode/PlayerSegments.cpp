/*
 * Reads player properties from a PlayerModel and tests them against the bounds of a requirement.
 * Each plain property has a row in Definitions with its name, its type and a function that fetches
 * the value; DisplayNameOf, ValueTypeOf and ValueOf all look up that row. IsMetBy gets a value
 * from the property, parses the bound texts into the property's type and compares the two as
 * variants. This works only while a property's value and its declared type agree.
 */
#include "SharedCode/PlayerSegments.h"

#include "SharedCode/Configs/CellText.h"
#include "SharedCode/PlayerModel.h"
#include "engine/core/Strings.h"

#include <fmt/format.h>

#include <array>

namespace {

PropertyValue TextOrNothing(const std::optional<std::string>& text) {
    return text ? PropertyValue(*text) : PropertyValue();
}

PropertyValue Packed(const std::optional<std::string>& version) {
    // An absent or unreadable version becomes -1, which sorts below every packed version. It
    // therefore fails a minimum such as 1002003, but meets a requirement that has only a maximum.
    return version ? PackVersion(*version).value_or(-1) : std::int64_t{-1};
}

struct Definition {
    PlayerProperty property;
    std::string_view displayName;
    PropertyType type;
    // The result must hold the alternative that `type` stands for, or std::monostate. Variants
    // with different alternatives compare by their index, so a mismatch would make the bounds
    // meaningless without any error.
    PropertyValue (*valueFor)(const PlayerModel&);
};

// The lambdas capture nothing, so they convert to plain function pointers and the table can be
// constexpr. The order of the rows doesn't matter, because they are searched by property.
constexpr auto Definitions = std::to_array<Definition>({
    {PlayerProperty::PlayerName, "PlayerName", PropertyType::Text,
     [](const PlayerModel& player) { return TextOrNothing(player.playerName); }},
    {PlayerProperty::UaCampaign, "UA/Campaign", PropertyType::Text,
     [](const PlayerModel& player) {
         // A player without attribution gives no value, just like an attribution without a
         // campaign, so a requirement on it fails.
         return player.uaInfo ? TextOrNothing(player.uaInfo->campaign) : PropertyValue();
     }},
    {PlayerProperty::UaCampaignId, "UA/CampaignId", PropertyType::Text,
     [](const PlayerModel& player) {
         return player.uaInfo ? TextOrNothing(player.uaInfo->campaignId) : PropertyValue();
     }},
    {PlayerProperty::UaMediaSource, "UA/MediaSource", PropertyType::Text,
     [](const PlayerModel& player) {
         return player.uaInfo ? TextOrNothing(player.uaInfo->mediaSource) : PropertyValue();
     }},
    {PlayerProperty::UaIsOrganic, "UA/IsOrganic", PropertyType::Bool,
     [](const PlayerModel& player) { return PropertyValue(player.uaInfo && player.uaInfo->isOrganic); }},
    {PlayerProperty::LastKnownCountry, "LastKnownCountry", PropertyType::Text,
     [](const PlayerModel& player) { return TextOrNothing(player.lastKnownCountry); }},
    {PlayerProperty::AccountCreatedAt, "AccountCreatedAt", PropertyType::Time,
     [](const PlayerModel& player) { return PropertyValue(player.statistics.createdAt); }},
    {PlayerProperty::AccountAge, "AccountAge", PropertyType::Duration,
     [](const PlayerModel& player) {
         // Uses the model's tick-based time, so the age depends on nothing but the model's own
         // data.
         return PropertyValue(player.CurrentTime() - player.statistics.createdAt);
     }},
    {PlayerProperty::TimeSinceLastLogin, "TimeSinceLastLogin", PropertyType::Duration,
     [](const PlayerModel& player) {
         return PropertyValue(player.CurrentTime() - player.statistics.lastLoginAt);
     }},
    {PlayerProperty::InstallVersion, "InstallVersion", PropertyType::Number,
     [](const PlayerModel& player) { return Packed(player.statistics.initialClientVersion); }},
    {PlayerProperty::LastVersion, "LastVersion", PropertyType::Number,
     [](const PlayerModel& player) {
         // A missing session and a session without a version both end up as -1.
         return Packed(player.sessionInfo ? player.sessionInfo->lastClientVersion : std::nullopt);
     }},
    {PlayerProperty::LastPlatform, "LastPlatform", PropertyType::Text,
     [](const PlayerModel& player) {
         // The value is the enumerator's name, and bounds compare with it case-sensitively.
         // Unknown is a text like the others, not a missing value.
         return player.sessionInfo
                    ? PropertyValue(std::string(EnumName(player.sessionInfo->lastClientPlatform)))
                    : PropertyValue();
     }},
});

const Definition& DefinitionOf(PlayerProperty property) {
    // Dereferencing without a check relies on every PlayerProperty having a row in Definitions, so
    // a new enumerator needs one too.
    return *std::ranges::find(Definitions, property, &Definition::property);
}

}  // namespace

PropertyValue ParsePropertyValue(PropertyType type, std::string_view text) {
    switch (type) {
        case PropertyType::Bool:
            return Cell::ToBool(text);
        case PropertyType::Number:
            return Cell::ToInteger(text);
        case PropertyType::Text:
            return std::string(text);
        case PropertyType::Time:
            return Cell::ToMoment(text);
        case PropertyType::Duration:
            return Cell::ToDuration(text);
    }
    // Reached only for a number outside the enum; the result then holds std::monostate.
    return {};
}

std::string DisplayNameOf(PlayerProperty property) {
    return std::string(DefinitionOf(property).displayName);
}
PropertyType ValueTypeOf(PlayerProperty property) {
    return DefinitionOf(property).type;
}
PropertyValue ValueOf(PlayerProperty property, const PlayerModel& player) {
    return DefinitionOf(property).valueFor(player);
}

std::string PlayerPropertyIdCurrency::DisplayName() const {
    return "Currency/" + currencyId.ToString();
}

PropertyValue PlayerPropertyIdCurrency::GetTypedValueForPlayer(const PlayerModel& player) const {
    // A currency the player doesn't hold counts as a balance of 0 instead of a missing value, so a
    // maximum of 0 accepts players who never had it.
    if (!player.inventory || !player.inventory->currencies) return std::int64_t{0};
    const auto held = player.inventory->currencies->find(currencyId);
    return held == player.inventory->currencies->end() ? std::int64_t{0} : held->second;
}

std::string PlayerPropertyIdStringCheck::DisplayName() const {
    return fmt::format("{} {} {}", inner ? inner->DisplayName() : "", EnumName(comparison),
                       value.value_or(""));
}

PropertyValue PlayerPropertyIdStringCheck::GetTypedValueForPlayer(const PlayerModel& player) const {
    const PropertyValue found = inner ? inner->GetTypedValueForPlayer(player) : PropertyValue();
    const auto* playersText = std::get_if<std::string>(&found);
    // A missing value, or one that isn't text, gives false and not std::monostate. The requirement
    // around this check thus still has a value to compare, and a maximum of false accepts such a
    // player.
    if (!playersText || !value) return false;
    const std::string text = WithoutCase(*playersText);
    const std::string wanted = WithoutCase(*value);
    switch (comparison) {
        case StringMatch::Contains:
            return text.find(wanted) != std::string::npos;
        case StringMatch::Equals:
            return text == wanted;
        case StringMatch::StartsWith:
            return text.starts_with(wanted);
    }
    return false;
}

bool PlayerPropertyRequirement::IsMetBy(const PlayerModel& player) const {
    const PropertyValue value = property ? property->GetTypedValueForPlayer(player) : PropertyValue();
    // A missing value fails even when there are no bounds. A null property also ends here, which
    // is what permits dereferencing it below.
    if (std::holds_alternative<std::monostate>(value)) return false;
    const PropertyType type = property->ValueType();
    // For a number with the bounds "100" and "500", 100 and 500 pass and 501 doesn't. A missing
    // bound is skipped without parsing, and the maximum is parsed only if the minimum is met, so
    // an invalid maximum can go unnoticed for players below the minimum.
    return (!min || value >= ParsePropertyValue(type, *min)) &&
           (!max || value <= ParsePropertyValue(type, *max));
}

std::optional<std::int64_t> PackVersion(std::string_view version) {
    constexpr std::int64_t greatestPart = 999;

    std::vector<std::int64_t> parts;
    for (const std::string_view part : Split(version, '.')) {
        // -1 marks a part that isn't a number, so the next test rejects "1.x" together with
        // negative parts.
        parts.push_back(TryParse<std::int64_t>(part).value_or(-1));
        if (parts.back() < 0) return std::nullopt;
    }
    if (parts.size() < 2 || parts.size() > 4) return std::nullopt;
    parts.resize(3);  // a missing third part is 0, a fourth is ignored
    // Tested after the resize, so that an ignored fourth part may be greater: "1.2.3.4567" still
    // gives 1002003.
    if (std::ranges::max(parts) > greatestPart) return std::nullopt;
    // Three decimal digits for each part keep versions in order: 1.10 gives 1010000, which is
    // above the 1009999 of 1.9.999.
    return parts[0] * 1'000'000 + parts[1] * 1'000 + parts[2];
}
