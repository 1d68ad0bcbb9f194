#pragma once

#include "SharedCode/Configs/Build/SheetReader.h"
#include "SharedCode/Configs/EconomyConfig.h"
#include "SharedCode/PlayerSegments.h"

// The text forms that sheets have for rewards, prices and player properties. All throw a CellError for other
// texts.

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

// A segment as its sheet has it: each property with its bounds, and for texts the rule by which the lower
// bound is compared ("contains", "equals", "startsWith").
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

    PlayerSegmentInfo ToSegment() const;

    RECORD(LiveOpsSegmentSourceItem, (segmentId), (displayName), (description), (propId), (propMin),
           (propMax), (propRule), (requireAnySegment), (requireAllSegments))
};
