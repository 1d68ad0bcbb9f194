/*
 * Grants a reward picked at random from a fixed list or named in a text field, and plays its
 * claim. Both buttons end in ShowReward, which looks the rewards up, reports a failure in the log
 * and hands the rest to the claim flow.
 */
#include "debug/cheats/GameServices.h"
#include "debug/overlay/DebugToolBuilder.h"
#include "engine/core/Random.h"
#include "engine/core/Strings.h"
#include "liveops/rewards/RewardService.h"
#include "rewards/claims/RewardClaimFlow.h"

#include <array>

constexpr std::string_view Cheat = "RewardDisplayCheat";
// Only the random button is bound to this list; the text field accepts other ids too. The first
// key is also the field's initial value.
constexpr std::array RewardKeys = {
    "dl_day_1",
    "dl_day_2",
    "dl_day_3",
    "dl_day_4",
    "dl_day_5",
    "dl_day_6",
    "dl_day_7",
    "dl_milestone_1",
    "dl_milestone_2",
    "dl_milestone_3",
    "dl_milestone_4",
    "dl_ftue_day_1",
    "dl_ftue_day_2",
    "dl_ftue_day_3",
    "dl_ftue_day_4",
    "dl_ftue_day_5",
    "dl_ftue_day_6",
    "dl_ftue_day_7",
    "dl_ftue_milestone_1",
    "dl_ftue_milestone_2",
    "dl_ftue_milestone_3",
    "dl_ftue_milestone_4",
    "wp_milestone_1",
    "wp_milestone_2",
    "wp_milestone_3",
    "wp_milestone_4",
    "wp_milestone_5",
    "lp_game_end",
    "coffee_rv_earn",
    "beginner_bonus",
    "beginner_bonus_failled",
};

// Grants the reward with its animation.
static void ShowReward(const std::string& id) {
    auto* const claims = FindInGame<RewardClaimFlow>(Cheat);
    if (!claims) return;
    Rewards rewards;
    try {
        // A typed id may be unknown, so an exception from the lookup becomes a warning and does
        // not leave the button's callback.
        rewards = Scenes::Get().Services().Get<RewardService>().GetRewards(RewardId(id));
    } catch (const std::exception& error) {
        return Log::Warning("[{}] Failed to get rewards for '{}': {}", Cheat, id, error.what());
    }
    // An id can also be found and hold nothing; no claim is started then.
    if (rewards.empty()) return Log::Warning("[{}] No rewards found for '{}'", Cheat, id);
    Log::Message("[{}] Presenting '{}' ({} rewards)", Cheat, id, rewards.size());
    claims->ClaimAsync(std::move(rewards)).Forget();
}

static const DebugPage page([](DebugToolBuilder& tools) {
    // The field writes this string and the button reads it. Both callbacks outlive this function,
    // so they share its ownership.
    const auto id = std::make_shared<std::string>(RewardKeys.front());
    // Blank input keeps the former id, so the button never asks for an empty one.
    const auto take = [id](const std::string& typed) {
        if (const auto name = Trimmed(typed); !name.empty()) *id = name;
    };
    tools.Group("Reward Display", "Rewards")
        .AddClosingButton("Show Random Reward", [] { ShowReward(Random::Get().Pick(RewardKeys)); })
        .AddTextField("Reward Id", *id, take)
        .AddClosingButton("Show Reward By Id", [id] { ShowReward(*id); });
});
