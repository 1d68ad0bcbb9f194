#pragma once

#include "engine/container/EntryPoints.h"
#include "engine/core/EventListener.h"
#include "engine/core/Kept.h"
#include "engine/core/Task.h"
#include "framework/config/IConfigProvider.h"
#include "liveops/notifications/NotificationDeliveryTracker.h"

class ApplicationLifecycle;
class IAnalytics;
class INotificationPlatformAdapter;
struct SharedGameConfig;

// Registered by games whose players can turn notifications off.
class INotificationSettingsModel {
public:
    virtual ~INotificationSettingsModel() = default;
    virtual bool IsNotificationAllowed() const = 0;
};

// Schedules notifications that invite the player back. They are planned again whenever the game goes to the
// background and cancelled when it resumes.
class NotificationService final : public IInitializable,
                                  public IDisposable,
                                  public Kept,
                                  public EventListener {
public:
    NotificationService(INotificationPlatformAdapter& device, NotificationMessageResolver& messages,
                        NotificationDeliveryTracker& history, IConfigProvider<SharedGameConfig>& gameConfig,
                        ITimeProvider& time, ApplicationLifecycle& lifecycle, IAnalytics& analytics,
                        const std::vector<INotificationFeatureState*>& features,
                        const NotificationConditionChecks& checks, INotificationSettingsModel* settings);

    // Asks the player for permission to show notifications. Returns whether it was granted.
    Task<bool> RequestPermissionAsync();
    bool HasPermission() const;
    // Whether both the device and the game's settings allow notifications.
    bool CanSendNotifications() const;

    // Replaces an earlier check of the same type.
    void AddCheck(INotificationConditionCheck& check) { _checks.push_back(&check); }
    // Plans and schedules the notifications of the next days.
    void ScheduleAll();
    void CancelAll();
    // Reports the notifications opened and shown since the last call. The others stay scheduled.
    void CheckOpenedAndDelivered();

    void Initialize() override;
    void Dispose() override { StopListening(); }

private:
    void HandleReturn();
    void ReportOpened();
    void ReportShown();

    INotificationPlatformAdapter& _device;
    NotificationMessageResolver& _messages;
    NotificationDeliveryTracker& _history;
    IConfigProvider<SharedGameConfig>& _gameConfig;
    ITimeProvider& _time;
    ApplicationLifecycle& _lifecycle;
    IAnalytics& _analytics;
    const std::vector<INotificationFeatureState*>& _features;
    NotificationConditionChecks _checks;
    INotificationSettingsModel* _settings;  // null: always allowed
};
