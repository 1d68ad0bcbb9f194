/*
 * Describes groups of players as data. A segment lists requirements, and each of them pairs a
 * property with bounds kept as text. Properties share one polymorphic base: those without
 * parameters are instances of a single template, while the currency balance and the string check
 * carry fields, and the string check wraps another property. The type a property declares decides
 * how its bounds are parsed before they are compared with the player's value.
 */
#pragma once

#include "SharedCode/Ids.h"
#include "framework/records/EnumNames.h"
#include "framework/records/Record.h"
#include "framework/records/TypeCodes.h"
#include "framework/time/DateTime.h"

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

struct PlayerModel;

// Segments are groups of players for targeted configuration. The sheet "PlayerSegments" defines them by
// player properties and their bounds.

enum class PropertyType { Bool, Number, Text, Time, Duration };
// Holds std::monostate if the player's data has no value.
using PropertyValue = std::variant<std::monostate, bool, std::int64_t, std::string, DateTime, TimeSpan>;

// Parses a value from a sheet; throws a CellError for invalid text.
PropertyValue ParsePropertyValue(PropertyType type, std::string_view text);

struct PlayerPropertyId {
    virtual ~PlayerPropertyId() = default;
    virtual std::string DisplayName() const = 0;
    // Must match the alternative that GetTypedValueForPlayer returns, because the bounds are
    // parsed into this type and then compared with that value.
    virtual PropertyType ValueType() const = 0;
    // Returning std::monostate makes a requirement on this property fail, even one without bounds.
    virtual PropertyValue GetTypedValueForPlayer(const PlayerModel& player) const = 0;
};

// Properties without parameters. The numbers are their type codes.
enum class PlayerProperty {
    // 1 and 2 are taken by the properties with parameters. PlainPropertyCode turns these numbers
    // into type codes, so renumbering an enumerator changes the code that identifies its type.
    PlayerName = 3,
    UaCampaign = 4,
    UaCampaignId = 5,
    UaMediaSource = 6,
    LastKnownCountry = 7,
    AccountCreatedAt = 8,
    AccountAge = 9,
    TimeSinceLastLogin = 10,
    InstallVersion = 11,
    LastVersion = 13,
    LastPlatform = 14,
    UaIsOrganic = 15,
};

// These three functions read the same table row in PlayerSegments.cpp. A new PlayerProperty needs
// a row there as well as an entry in TypeCodes below.
std::string DisplayNameOf(PlayerProperty property);
PropertyType ValueTypeOf(PlayerProperty property);
PropertyValue ValueOf(PlayerProperty property, const PlayerModel& player);

// Type codes identify types, so each property needs a type of its own. The property is part of
// that type, which is why the record has no fields.
template <PlayerProperty Property>
struct PlainPlayerProperty final : PlayerPropertyId {
    std::string DisplayName() const override { return DisplayNameOf(Property); }
    PropertyType ValueType() const override { return ValueTypeOf(Property); }
    PropertyValue GetTypedValueForPlayer(const PlayerModel& player) const override {
        return ValueOf(Property, player);
    }

    RECORD(PlainPlayerProperty)
};

// The player's balance of a currency.
struct PlayerPropertyIdCurrency final : PlayerPropertyId {
    CurrencyId currencyId;

    // The constructor below suppresses the implicit default constructor, so it is requested
    // explicitly.
    PlayerPropertyIdCurrency() = default;
    explicit PlayerPropertyIdCurrency(CurrencyId currencyId) : currencyId(std::move(currencyId)) {}

    std::string DisplayName() const override;
    PropertyType ValueType() const override { return PropertyType::Number; }
    PropertyValue GetTypedValueForPlayer(const PlayerModel& player) const override;

    RECORD(PlayerPropertyIdCurrency, (currencyId, 1))
};

enum class StringMatch { Contains, Equals, StartsWith };
ENUM_NAMES(StringMatch, Contains, Equals, StartsWith)

// Compares the text of another property, ignoring case.
struct PlayerPropertyIdStringCheck final : PlayerPropertyId {
    // May be null or yield something other than text; the check is then false.
    std::shared_ptr<const PlayerPropertyId> inner;
    StringMatch comparison = StringMatch::Contains;
    // If unset, the check is false for every player.
    std::optional<std::string> value;

    PlayerPropertyIdStringCheck() = default;
    PlayerPropertyIdStringCheck(std::shared_ptr<const PlayerPropertyId> inner, StringMatch comparison,
                                std::optional<std::string> value)
        : inner(std::move(inner)), comparison(comparison), value(std::move(value)) {}

    std::string DisplayName() const override;
    // The type of the comparison's outcome, not of the inner property. Bounds are therefore bools,
    // and a minimum of true selects the players whose text matches.
    PropertyType ValueType() const override { return PropertyType::Bool; }
    PropertyValue GetTypedValueForPlayer(const PlayerModel& player) const override;

    RECORD(PlayerPropertyIdStringCheck, (inner, 1), (comparison, 2), (value, 3))
};

// The enum is scoped and doesn't convert to a number implicitly, hence the cast. PlayerName, for
// example, gets the code 3.
template <PlayerProperty Property>
using PlainPropertyCode = TypeCode<static_cast<int>(Property), PlainPlayerProperty<Property>>;

// Links each concrete property to its code. A plain property takes its code from PlayerProperty,
// so a further property with parameters needs a number that the enum doesn't use.
template <>
struct TypeCodes<PlayerPropertyId>
    : TypeCodeList<
          TypeCode<1, PlayerPropertyIdCurrency>, TypeCode<2, PlayerPropertyIdStringCheck>,
          PlainPropertyCode<PlayerProperty::PlayerName>, PlainPropertyCode<PlayerProperty::UaCampaign>,
          PlainPropertyCode<PlayerProperty::UaCampaignId>, PlainPropertyCode<PlayerProperty::UaMediaSource>,
          PlainPropertyCode<PlayerProperty::LastKnownCountry>,
          PlainPropertyCode<PlayerProperty::AccountCreatedAt>, PlainPropertyCode<PlayerProperty::AccountAge>,
          PlainPropertyCode<PlayerProperty::TimeSinceLastLogin>,
          PlainPropertyCode<PlayerProperty::InstallVersion>, PlainPropertyCode<PlayerProperty::LastVersion>,
          PlainPropertyCode<PlayerProperty::LastPlatform>, PlainPropertyCode<PlayerProperty::UaIsOrganic>> {};

// A property with optional bounds, both inclusive.
struct PlayerPropertyRequirement {
    // A requirement with a null property is never met.
    std::shared_ptr<const PlayerPropertyId> property;
    // Both bounds stay text and are parsed by the property's ValueType at each check. An unset
    // bound leaves its side open; with both unset, the requirement only asks that the player has a
    // value.
    std::optional<std::string> min;
    std::optional<std::string> max;

    bool IsMetBy(const PlayerModel& player) const;

    RECORD(PlayerPropertyRequirement, (property, 1), (min, 2), (max, 3))
};

struct PlayerSegmentInfo {
    PlayerSegmentId segmentId;
    std::optional<std::string> displayName;
    std::optional<std::string> description;
    std::optional<std::vector<PlayerPropertyRequirement>> requirements;  // all must be met
    // This list and the next refer to segments by id, so evaluating them takes a lookup of those
    // segments.
    std::optional<std::vector<PlayerSegmentId>> requireAnySegment;
    std::optional<std::vector<PlayerSegmentId>> requireAllSegments;

    RECORD(PlayerSegmentInfo, (segmentId, 1), (displayName, 2), (description, 3), (requirements, 4),
           (requireAnySegment, 5), (requireAllSegments, 6))
};

// Packs a version into a sortable number: 1.2.3 becomes 1002003. Nullopt unless the text has two to four
// parts, of which the first three are below 1000.
std::optional<std::int64_t> PackVersion(std::string_view version);
