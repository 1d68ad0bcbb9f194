#pragma once

#include "engine/draw/Color.h"
#include "engine/draw/Sprite.h"
#include "liveops/rewards/RewardInfo.h"
#include "ui-framework/navigation/ViewEntry.h"

#include <functional>
#include <optional>
#include <string>

// Shows what a chest held that has long been paid. The popup is over when the player has seen it.
struct ChestOverlay {
    std::string chest = "level";  // which one flies in
    Rewards rewards;
    std::optional<glm::vec2> from = std::nullopt;  // its icon on the screen, in pixels
    // Pays it all once more. With it, a short film can double the rewards.
    std::function<void()> payAgain = nullptr;
    bool opensByItself = false;  // it stands there already, and nobody has to tap it
};

inline constexpr const char* ChestOverlayViewId = "chest_overlay";
ViewEntry ChestOverlayPopup();

// A step of the season: its rewards fly from the season's bar to the middle.
struct SeasonMilestoneReward {
    Rewards rewards;
    std::optional<glm::vec2> from = std::nullopt;
    Sprite token = "season/token_blossom";
    Color light = Rgb(0xFFD2E4);
};

inline constexpr const char* SeasonMilestoneViewId = "season_milestone";
ViewEntry SeasonMilestonePopup();
