#pragma once

#include "engine/draw/Color.h"
#include "engine/draw/Sprite.h"
#include "liveops/rewards/RewardInfo.h"
#include "ui-framework/navigation/ViewEntry.h"

#include <functional>
#include <optional>
#include <string>

// Shows the contents of a chest, which have already been paid. The popup closes itself at the end.
struct ChestOverlay {
    std::string chest = "level";  // the kind of chest
    Rewards rewards;
    std::optional<glm::vec2> from = std::nullopt;  // its icon on the screen, in pixels
    // Pays everything a second time. If set, the player can double the rewards by watching an ad.
    std::function<void()> payAgain = nullptr;
    bool opensByItself = false;  // without flying in and without a tap
};

inline constexpr const char* ChestOverlayViewId = "chest_overlay";
ViewEntry ChestOverlayPopup();

// The rewards of a season's milestone, which fly from the season's bar to the middle of the screen.
struct SeasonPassPresentationContext {
    Rewards rewards;
    Rewards turnsInto = {};  // if set, replaces them in the middle
    std::optional<glm::vec2> from = std::nullopt;
    Sprite token = "season/token_blossom";
    Color light = Rgb(0xFFD2E4);
};

inline constexpr const char* SeasonMilestoneViewId = "season_milestone";
ViewEntry SeasonMilestonePopup();
