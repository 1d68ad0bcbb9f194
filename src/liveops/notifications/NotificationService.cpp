/*
 * Connects the planning of notifications with the device and the life cycle of the game. On a
 * pause, it collects the state of the features, computes the schedule, hands each message to the
 * device and stores it under the id that the device returns. On a start or return, it reports the
 * notification that opened the game and those that were due, and then cancels the rest. The
 * reports read the stored list that cancelling empties, so they have to come first.
 */
#include "liveops/notifications/NotificationService.h"

#include "SharedCode/Configs/SharedGameConfig.h"
#include "framework/analytics/IAnalytics.h"
#include "framework/app/ApplicationLifecycle.h"
#include "framework/time/ITimeProvider.h"
#include "outside/notifications/INotificationPlatformAdapter.h"

constexpr const char* PermissionScreen = "notification_permission";

NotificationService::NotificationService(INotificationPlatformAdapter& device,
                                         NotificationMessageResolver& messages,
                                         NotificationDeliveryTracker& history,
                                         IConfigProvider<SharedGameConfig>& gameConfig, ITimeProvider& time,
                                         ApplicationLifecycle& lifecycle, IAnalytics& analytics,
                                         const std::vector<INotificationFeatureState*>& features,
                                         const NotificationConditionChecks& checks,
                                         INotificationSettingsModel* settings)
    : _device(device),
      _messages(messages),
      _history(history),
      _gameConfig(gameConfig),
      _time(time),
      _lifecycle(lifecycle),
      _analytics(analytics),
      _features(features),
      _checks(checks),
      _settings(settings) {}

// The game may have been started by a notification, so the start is handled like a return.
void NotificationService::Initialize() {
    // Comes first because HandleReturn() below already asks the device for the launch notification
    // and cancels the waiting ones.
    _device.Initialize();
    Listen(_lifecycle.OnApplicationPaused, &NotificationService::ScheduleAll);
    Listen(_lifecycle.OnApplicationResumed, &NotificationService::HandleReturn);
    HandleReturn();
}

Task<bool> NotificationService::RequestPermissionAsync() {
    // The view is logged before the device is asked, and the answer is logged as a button of the
    // same screen, so requests without an answer can be told apart.
    _analytics.LogScreenView(PermissionScreen);
    const bool isGranted = co_await _device.RequestPermissionAsync();
    _analytics.LogButtonInteraction(
        PermissionScreen, isGranted ? "notification_permission_granted" : "notification_permission_denied");
    co_return isGranted;
}

bool NotificationService::HasPermission() const {
    return _device.IsPermissionGranted();
}

bool NotificationService::CanSendNotifications() const {
    // Without a settings model, the device's permission alone decides.
    return HasPermission() && (!_settings || _settings->IsNotificationAllowed());
}

void NotificationService::ScheduleAll() {
    if (!CanSendNotifications()) return;
    // The new plan replaces the old one. Without this, two pauses in a row would leave both on the
    // device.
    _device.CancelAll();
    const auto config = _gameConfig.GetConfig();
    if (!config) return;

    NotificationFeatures features;
    // Each feature fills in its own member. Built-in conditions whose feature stays unset are not
    // due.
    for (const INotificationFeatureState* feature : _features) feature->Describe(features);
    NotificationRecords records;
    std::map<std::string, std::vector<int>> planned;  // variants by message group
    for (NotificationCandidate& candidate :
         ComputeSchedule(_time.Now(), config->notificationRules, config->notificationTypes, features,
                         _history.Shown(), _checks)) {
        // The plan is in order of delivery, so this list has the order that Choose() expects.
        // Variants are marked as shown only on return, so without the list several notifications
        // of a group could get the same text in one plan.
        std::vector<int>& variants = planned[candidate.messageGroup];
        const auto message = _messages.Choose(candidate.messageGroup, variants);
        // A group without texts is skipped; the other notifications keep their planned times.
        if (!message) continue;
        variants.push_back(message->variantIndex);
        std::string id = _device.Schedule(message->title, message->body, candidate.deliveryTime);
        // The candidate is moved only now, after its delivery time was passed to the device.
        records.push_back({std::move(id), std::move(candidate), *message});
    }
    // Stored so that the next start can still report these if the game ends in the meantime.
    _history.RecordScheduled(std::move(records));
}

void NotificationService::CancelAll() {
    _device.CancelAll();
    _history.RecordScheduled({});
}

void NotificationService::HandleReturn() {
    CheckOpenedAndDelivered();
    CancelAll();
}

void NotificationService::CheckOpenedAndDelivered() {
    // Must come before ReportShown(), which removes due records from the scheduled ones, where the
    // opened one is looked up.
    ReportOpened();
    ReportShown();
}

static std::vector<AnalyticsParameter> ParametersOf(const NotificationRecord& record) {
    return {{"notification_type", record.candidate.typeId}, {"message_id", record.candidate.messageGroup}};
}

void NotificationService::ReportOpened() {
    const NotificationRecords& scheduled = _history.Scheduled();
    const auto opened =
        std::ranges::find(scheduled, _device.GetLaunchNotificationId(), &NotificationRecord::id);
    // A launch id that matches no stored record logs nothing.
    if (opened != scheduled.end())
        _analytics.LogEvent(AnalyticsEventNames::NotificationOpened, ParametersOf(*opened));
}

// The device doesn't report shown notifications, so all that were due count as shown.
void NotificationService::ReportShown() {
    // A separate copy, because RecordDelivered() replaces the stored list while it still reads
    // these records.
    NotificationRecords shown;
    // Without permission the device shows nothing, so nothing counts as shown.
    if (HasPermission())
        for (const NotificationRecord& record : _history.Scheduled())
            if (record.candidate.deliveryTime < _time.Now()) shown.push_back(record);
    for (const NotificationRecord& record : shown) {
        _analytics.LogEvent(AnalyticsEventNames::NotificationDelivered, ParametersOf(record));
        // Only now is the variant used up in its rotation; those of cancelled notifications stay
        // available.
        _messages.MarkShown(record.candidate.messageGroup, record.message.variantIndex);
    }
    // Also called with an empty list, which still clears out the shown records of earlier days.
    _history.RecordDelivered(shown);
}
