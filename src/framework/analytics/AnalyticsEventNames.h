/*
 * Holds the event names as compile-time views of string literals, which stay valid for the whole
 * run and can be passed to IAnalytics::LogEvent without a copy. Namespace-level constexpr gives
 * each source file its own constants, so including the header repeatedly causes no link conflicts.
 * Renaming a constant leaves its event as it is, whereas editing the text changes the name that
 * LogEvent receives.
 */
#pragma once

#include <string_view>

// The names of the events that all our games share.
namespace AnalyticsEventNames {

// Not an alias of GameStart: the texts differ, so "lo_game_start" and "game_start" are logged as
// separate events.
constexpr std::string_view LoGameStart = "lo_game_start";
constexpr std::string_view LoGameEnd = "lo_game_end";
constexpr std::string_view GameStart = "game_start";
constexpr std::string_view GameEnd = "game_end";
constexpr std::string_view GameResume = "game_resume";
constexpr std::string_view NewBestScore = "new_best_score";
constexpr std::string_view NewBestCombo = "new_best_combo";
constexpr std::string_view UnlockFeature = "unlock_feature";
constexpr std::string_view AccessAdventure = "access_adventure";
constexpr std::string_view SettingsChange = "settings_change";
constexpr std::string_view NotificationDelivered = "notification_delivered";
constexpr std::string_view NotificationOpened = "notification_opened";
constexpr std::string_view AppLoadingTime = "app_loading_time";
constexpr std::string_view UserRating = "user_rating";
// IAnalytics::LogScreenView sends this with the screen under "screen_name".
constexpr std::string_view ScreenView = "screen_view";
// IAnalytics::LogButtonInteraction sends this with the screen under "source" and the button under
// "button_name".
constexpr std::string_view ButtonInteraction = "button_interaction";
// RemoteConfigProvider sends this when a key's experiment variant differs from the last stored
// one; "parameter_value" is "default" if there is no variant.
constexpr std::string_view RemoteConfigChange = "remote_config_change";
constexpr std::string_view AppStart = "app_start";
constexpr std::string_view FpsDrop = "fps_drop";
constexpr std::string_view UserFunnel = "user_funnel";
constexpr std::string_view ItemTransaction = "item_transaction";
constexpr std::string_view CurrencyTransaction = "currency_transaction";
constexpr std::string_view CurrencyBalance = "currency_balance";
constexpr std::string_view StoreOpen = "store_open";
constexpr std::string_view PurchaseStarted = "purchase_started";
constexpr std::string_view PurchaseFailure = "purchase_failure";
constexpr std::string_view PurchaseSuccess = "purchase_success";
constexpr std::string_view IapClick = "iap_click";
constexpr std::string_view IapSuccess = "iap_success";
constexpr std::string_view IapFail = "iap_fail";
constexpr std::string_view CampaignDetails = "campaign_details";
constexpr std::string_view AppsflyerConversionSuccess = "appsflyer_conversion_success";
constexpr std::string_view AppsflyerConversionFail = "appsflyer_conversion_fail";
constexpr std::string_view ExperimentAssignment = "experiment_assignment";
constexpr std::string_view AdRequestSent = "ad_request_sent";
constexpr std::string_view AdLoaded = "ad_loaded";
constexpr std::string_view AdLoadFailed = "ad_load_failed";
constexpr std::string_view AdShow = "ad_show";
constexpr std::string_view AdShowFailed = "ad_show_failed";
constexpr std::string_view AdClicked = "ad_clicked";
constexpr std::string_view AdOpportunityTriggered = "ad_opportunity_triggered";
constexpr std::string_view AdExpired = "ad_expired";
constexpr std::string_view Impression = "impression";

}  // namespace AnalyticsEventNames
