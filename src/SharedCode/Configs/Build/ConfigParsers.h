#pragma once

#include "SharedCode/Configs/Build/SheetReader.h"
#include "SharedCode/Configs/EconomyConfig.h"
#include "SharedCode/PlayerSegments.h"

// Parsers for rewards, prices and player properties in sheets. All throw a CellError for invalid text.

// "Currency coins 50", "Bundle small_chest", "Bundle small_chest 2".
std::shared_ptr<const PlayerReward> ParseReward(CellText& cell);
// "Currency coins 900", "Rewarded", "Free", "InApp product".
std::shared_ptr<const PlayerPrice> ParsePrice(CellText& cell);
// "Currency/coins", "UA/Campaign", "LastVersion".
std::shared_ptr<const PlayerPropertyId> ParsePlayerPropertyId(CellText& cell);

template <class T, std::shared_ptr<const T> (*Parse)(CellText&)>
struct WholeCellForm {
    static std::shared_ptr<const T> Read(std::string_view text) {
        CellText cell(text);
        auto value = Parse(cell);
        cell.ExpectEnd();
        return value;
    }
};
template <>
struct CellForm<std::shared_ptr<const PlayerReward>> : WholeCellForm<PlayerReward, ParseReward> {};
template <>
struct CellForm<std::shared_ptr<const PlayerPrice>> : WholeCellForm<PlayerPrice, ParsePrice> {};
template <>
struct CellForm<std::shared_ptr<const PlayerPropertyId>>
    : WholeCellForm<PlayerPropertyId, ParsePlayerPropertyId> {};

// A segment as written in its sheet. For text properties, propRule says how the value is compared with
// propMin: "contains", "equals" or "startsWith".
struct LiveOpsSegmentSourceItem {
    using Texts = std::vector<std::optional<std::string>>;

    PlayerSegmentId segmentId;
    std::optional<std::string> displayName;
    std::optional<std::string> description;
    std::optional<std::vector<std::shared_ptr<const PlayerPropertyId>>> propId;
    std::optional<Texts> propMin;
    std::optional<Texts> propMax;
    std::optional<Texts> propRule;
    std::optional<std::vector<PlayerSegmentId>> requireAnySegment;
    std::optional<std::vector<PlayerSegmentId>> requireAllSegments;

    PlayerSegmentInfo CreateSegmentInfo() const;

    RECORD(LiveOpsSegmentSourceItem, (segmentId), (displayName), (description), (propId), (propMin),
           (propMax), (propRule), (requireAnySegment), (requireAllSegments))
};
