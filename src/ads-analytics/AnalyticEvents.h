/*
 * Holds event names as compile-time text, without any logic. Callers hand them to the Send methods
 * of AnalyticsManager, which forward the text unchanged. Analytics sees only the text, so editing
 * one starts a new event there, while renaming an identifier changes nothing that is sent.
 */
#pragma once

#include <string_view>

// The names of the events that are sent through AnalyticsManager.
namespace AnalyticEvents {

// The name doesn't decide which parameters go along; that depends on the SendLevelEvent overload
// that is called.
constexpr std::string_view LevelStarted = "level_started";
constexpr std::string_view LevelFinished = "level_finished";
constexpr std::string_view LevelRestarted = "level_restarted";
constexpr std::string_view LevelQuit = "level_quit";
constexpr std::string_view LevelFail = "level_fail";
constexpr std::string_view LevelTimerStarted = "level_timer_started";

constexpr std::string_view StarsAnimationEnd = "stars_anim_end";
constexpr std::string_view MenuAnimationEnd = "menu_anim_end";

// The three tools share one pattern of clicked, cancelled and finished. Nothing here enforces
// their order or pairing.
constexpr std::string_view MagnetClicked = "magnet_clicked";
constexpr std::string_view MagnetCancelled = "magnet_cancelled";
constexpr std::string_view MagnetFinished = "magnet_finished";
constexpr std::string_view HookClicked = "hook_clicked";
constexpr std::string_view HookCancelled = "hook_cancelled";
constexpr std::string_view HookFinished = "hook_finished";
constexpr std::string_view BlasterClicked = "blaster_clicked";
constexpr std::string_view BlasterCancelled = "blaster_cancelled";
constexpr std::string_view BlasterFinished = "blaster_finished";

// The texts say "tutor" where the identifiers say Tutorial, so search for both when tracing an
// event.
constexpr std::string_view InitialTutorialStarted = "init_tutor_started";
constexpr std::string_view InitialTutorialFinished = "init_tutor_finished";
constexpr std::string_view MagnetTutorialStarted = "magnet_tutor_started";
constexpr std::string_view MagnetTutorialFinished = "magnet_tutor_finished";
constexpr std::string_view HookTutorialStarted = "hook_tutor_started";
constexpr std::string_view HookTutorialFinished = "hook_tutor_finished";
constexpr std::string_view BlasterTutorialStarted = "blaster_tutor_started";
constexpr std::string_view BlasterTutorialFinished = "blaster_tutor_finished";

// The texts leave out "lucky".
constexpr std::string_view LuckyWheelSpin = "wheel_spin";
constexpr std::string_view LuckyWheelSpinRewarded = "wheel_spin_reward";
constexpr std::string_view DailyReward = "daily_reward";
constexpr std::string_view MissionGenerated = "mission_generated";
constexpr std::string_view MissionClaim = "mission_claim";

constexpr std::string_view VisualTheme = "visual_theme";

}  // namespace AnalyticEvents
