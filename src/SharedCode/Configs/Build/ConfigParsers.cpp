/*
 * Turns the text of sheet cells into rewards, prices and player properties, and the lists of a
 * segment row into requirements. The parsers read a word that names the kind, then just what that
 * kind needs, and leave the check for leftover text to their caller. CreateSegmentInfo pairs the
 * lists by index and has Requirement bring each set into a form that can be compared with a
 * player. Invalid text ends in a CellError.
 */
#include "SharedCode/Configs/Build/ConfigParsers.h"

std::shared_ptr<const PlayerReward> ParseReward(CellText& cell) {
    const std::string kind = cell.ReadWord("a reward");
    if (kind == "Currency") {
        // Read in a statement of its own, because C++ doesn't fix the order in which arguments are
        // evaluated, and the amount could otherwise be read before the id.
        CurrencyId id(cell.ReadWord("a currency"));
        return std::make_shared<RewardCurrency>(std::move(id), cell.ReadInteger("an amount"));
    }
    if (kind == "Bundle") {
        BundleId id(cell.ReadWord("a bundle"));
        // The amount may be left out: "Bundle small_chest" gives 1, "Bundle small_chest 2" gives
        // 2.
        return std::make_shared<RewardBundle>(std::move(id),
                                              cell.AtEnd() ? 1 : cell.ReadInteger("an amount"));
    }
    throw CellError(fmt::format("Unknown reward type '{}'. Expected: Currency, Bundle", kind));
}

std::shared_ptr<const PlayerPrice> ParsePrice(CellText& cell) {
    const std::string kind = cell.ReadWord("a price");
    if (kind == "Currency") {
        CurrencyId id(cell.ReadWord("a currency"));
        return std::make_shared<CurrencyPrice>(std::move(id), cell.ReadInteger("an amount"));
    }
    if (kind == "Rewarded") return std::make_shared<RewardedAdPrice>();
    if (kind == "Free") return std::make_shared<FreePrice>();
    if (kind == "InApp")
        return std::make_shared<InAppProductPrice>(InAppProductId(cell.ReadWord("a product")));
    throw CellError(fmt::format("Unknown price type '{}'. Expected: Currency, Rewarded, Free, InApp", kind));
}

std::shared_ptr<const PlayerPropertyId> ParsePlayerPropertyId(CellText& cell) {
    std::string name = cell.ReadWord("a player property");
    // Handled apart from the search below, because this property needs an id, while the search
    // makes its candidates without arguments.
    if (name == "Currency") {
        cell.ReadSlash();
        return std::make_shared<PlayerPropertyIdCurrency>(CurrencyId(cell.ReadWord("a currency")));
    }
    const bool isAttribution = name == "UA";
    if (isAttribution) {
        cell.ReadSlash();
        name = cell.ReadWord("a property of the attribution");
    }

    std::shared_ptr<const PlayerPropertyId> property;
    // Makes one object of each registered type and compares its display name, so a newly
    // registered type can be read without a change here. "UA/Campaign" is read as two words and
    // joined again for the comparison. If several names matched, the last one would win.
    TypeCodes<PlayerPropertyId>::ForEach([&]<class Code>(Code) {
        auto candidate = std::make_shared<typename Code::Type>();
        if (candidate->DisplayName() == (isAttribution ? "UA/" + name : name))
            property = std::move(candidate);
    });
    if (property) return property;
    if (isAttribution)
        throw CellError(fmt::format(
            "Unknown UA property: {}. Valid: Campaign, CampaignId, MediaSource, IsOrganic", name));
    throw CellError("Invalid PlayerPropertyId in config: " + name);
}

namespace {

// Lists may be absent or shorter than propId; a missing entry counts as an empty cell.
std::optional<std::string> At(const std::optional<LiveOpsSegmentSourceItem::Texts>& texts,
                              std::size_t index) {
    return texts && index < texts->size() ? (*texts)[index] : std::nullopt;
}

// Returns the packed number as text, since bounds are stored as text. Compared as plain text,
// 1.10.0 would come before 1.9.0.
std::optional<std::string> PackedBound(const std::optional<std::string>& version) {
    if (!version) return std::nullopt;
    const auto packed = PackVersion(*version);
    if (!packed)
        throw CellError(fmt::format(
            "Invalid version '{}'. Expected major.minor.patch with each component 0–999 (e.g. 1.2.0)",
            *version));
    return std::to_string(*packed);
}

StringMatch RuleOf(const std::string& rule) {
    if (rule == "contains") return StringMatch::Contains;
    if (rule == "equals") return StringMatch::Equals;
    if (rule == "startsWith") return StringMatch::StartsWith;
    throw CellError(fmt::format("Unknown PropRule '{}'. Valid: contains, equals, startsWith", rule));
}

PlayerPropertyRequirement Requirement(const std::shared_ptr<const PlayerPropertyId>& property,
                                      const std::optional<std::string>& min,
                                      const std::optional<std::string>& max,
                                      const std::optional<std::string>& rule) {
    if (!property) return {};  // the invalid cell has already been reported
    // The bounds stay as written unless one of the cases below replaces them.
    PlayerPropertyRequirement requirement{property, min, max};
    const std::string name = property->DisplayName();
    // Versions come first, so a rule given for them has no effect. For other text properties with
    // a rule, the string check itself becomes the property and has to yield "true"; min moves into
    // the check and max is dropped.
    if (name == DisplayNameOf(PlayerProperty::InstallVersion) ||
        name == DisplayNameOf(PlayerProperty::LastVersion))
        requirement = {property, PackedBound(min), PackedBound(max)};
    else if (rule && property->ValueType() == PropertyType::Text)
        requirement = {
            std::make_shared<PlayerPropertyIdStringCheck>(property, RuleOf(*rule), min), "true", {}};

    // Throws now, at build time, instead of when the first player is compared.
    for (const auto& bound : {requirement.min, requirement.max})
        if (bound) ParsePropertyValue(requirement.property->ValueType(), *bound);
    return requirement;
}

}  // namespace

PlayerSegmentInfo LiveOpsSegmentSourceItem::CreateSegmentInfo() const {
    const std::size_t properties = propId ? propId->size() : 0;
    const std::size_t rules = propRule ? propRule->size() : 0;
    // A rule beyond the last property would have nothing to apply to, and the loop below would
    // pass over it silently.
    if (rules > properties)
        throw CellError(fmt::format("{}: PropRule has more entries than PropId: {} vs {}",
                                    segmentId.ToString(), rules, properties));

    // The in_place tag creates an empty list, not an absent one; push_back below relies on it, and
    // a segment without properties keeps the empty list.
    PlayerSegmentInfo segment{.segmentId = segmentId,
                              .displayName = displayName,
                              .description = description,
                              .requirements{std::in_place},
                              .requireAnySegment = requireAnySegment,
                              .requireAllSegments = requireAllSegments};
    for (std::size_t i = 0; i < properties; ++i)
        segment.requirements->push_back(
            Requirement((*propId)[i], At(propMin, i), At(propMax, i), At(propRule, i)));
    return segment;
}
