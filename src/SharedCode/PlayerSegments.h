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

// Segments are groups of players at whom configuration can be aimed. A segment asks for player properties
// between bounds, as the "PlayerSegments" sheet writes them.

enum class PropertyType { Bool, Number, Text, Time, Duration };
// Nothing when the player's data doesn't say.
using PropertyValue = std::variant<std::monostate, bool, std::int64_t, std::string, DateTime, TimeSpan>;

// A value as sheets write it; throws CellError for any other text.
PropertyValue ParsePropertyValue(PropertyType type, std::string_view text);

struct PlayerPropertyId {
    virtual ~PlayerPropertyId() = default;
    virtual std::string DisplayName() const = 0;
    virtual PropertyType ValueType() const = 0;
    virtual PropertyValue ValueFor(const PlayerModel& player) const = 0;
};

// The properties that need nothing but their name; the numbers are their type codes.
enum class PlayerProperty {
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

std::string DisplayNameOf(PlayerProperty property);
PropertyType ValueTypeOf(PlayerProperty property);
PropertyValue ValueOf(PlayerProperty property, const PlayerModel& player);

template <PlayerProperty Property>
struct PlainPlayerProperty final : PlayerPropertyId {
    std::string DisplayName() const override { return DisplayNameOf(Property); }
    PropertyType ValueType() const override { return ValueTypeOf(Property); }
    PropertyValue ValueFor(const PlayerModel& player) const override { return ValueOf(Property, player); }

    RECORD(PlainPlayerProperty)
};

// How much of a currency the player holds.
struct PlayerPropertyIdCurrency final : PlayerPropertyId {
    CurrencyId currencyId;

    PlayerPropertyIdCurrency() = default;
    explicit PlayerPropertyIdCurrency(CurrencyId currencyId) : currencyId(std::move(currencyId)) {}

    std::string DisplayName() const override;
    PropertyType ValueType() const override { return PropertyType::Number; }
    PropertyValue ValueFor(const PlayerModel& player) const override;

    RECORD(PlayerPropertyIdCurrency, (currencyId, 1))
};

enum class StringMatch { Contains, Equals, StartsWith };
ENUM_NAMES(StringMatch, Contains, Equals, StartsWith)

// Whether the text of another property fits, whatever its letter case.
struct PlayerPropertyIdStringCheck final : PlayerPropertyId {
    std::shared_ptr<const PlayerPropertyId> inner;
    StringMatch comparison = StringMatch::Contains;
    std::optional<std::string> value;

    PlayerPropertyIdStringCheck() = default;
    PlayerPropertyIdStringCheck(std::shared_ptr<const PlayerPropertyId> inner, StringMatch comparison,
                                std::optional<std::string> value)
        : inner(std::move(inner)), comparison(comparison), value(std::move(value)) {}

    std::string DisplayName() const override;
    PropertyType ValueType() const override { return PropertyType::Bool; }
    PropertyValue ValueFor(const PlayerModel& player) const override;

    RECORD(PlayerPropertyIdStringCheck, (inner, 1), (comparison, 2), (value, 3))
};

template <PlayerProperty Property>
using PlainPropertyCode = TypeCode<static_cast<int>(Property), PlainPlayerProperty<Property>>;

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

// A property with the bounds between which it has to be, both included and both optional.
struct PlayerPropertyRequirement {
    std::shared_ptr<const PlayerPropertyId> property;
    std::optional<std::string> min;
    std::optional<std::string> max;

    bool IsMetBy(const PlayerModel& player) const;

    RECORD(PlayerPropertyRequirement, (property, 1), (min, 2), (max, 3))
};

struct PlayerSegmentInfo {
    PlayerSegmentId segmentId;
    std::optional<std::string> displayName;
    std::optional<std::string> description;
    std::optional<std::vector<PlayerPropertyRequirement>> requirements;  // all of them
    std::optional<std::vector<PlayerSegmentId>> requireAnySegment;
    std::optional<std::vector<PlayerSegmentId>> requireAllSegments;

    RECORD(PlayerSegmentInfo, (segmentId, 1), (displayName, 2), (description, 3), (requirements, 4),
           (requireAnySegment, 5), (requireAllSegments, 6))
};

// One version number that sorts: 1.2.3 is 1002003. None unless the text is two to four numbers, the first
// three below 1000.
std::optional<std::int64_t> PackVersion(std::string_view version);
