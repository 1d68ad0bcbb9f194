#pragma once

#include "engine/container/EntryPoints.h"
#include "engine/core/EventListener.h"
#include "engine/core/Kept.h"
#include "engine/core/Task.h"
#include "framework/config/IConfigProvider.h"
#include "liveops/notifications/NotificationHistory.h"

class ApplicationLifecycle;
class DeviceNotifications;
class IAnalytics;
struct SharedGameConfig;

// Calls players back. Whenever they leave the game the coming days are planned anew; while they play, nothing
// is shown.
class NotificationService final : public IInitializable,
                                  public IDisposable,
                                  public Kept,
                                  public EventListener {
public:
    NotificationService(DeviceNotifications& device, NotificationMessages& messages,
                        NotificationHistory& history, IConfigProvider<SharedGameConfig>& gameConfig,
                        ITimeProvider& time, ApplicationLifecycle& lifecycle, IAnalytics& analytics,
                        const std::vector<INotificationFeature*>& features);

    // Asks the player whether the game may call him. His answer.
    Task<bool> RequestPermission();
    // Reports which have been opened and shown since the last time. The others go on waiting.
    void CheckOpenedAndDelivered();

    void Initialize() override;
    void Dispose() override { StopListening(); }

private:
    void ScheduleAll();
    void HandleReturn();
    void ReportOpened();
    void ReportShown();

    DeviceNotifications& _device;
    NotificationMessages& _messages;
    NotificationHistory& _history;
    IConfigProvider<SharedGameConfig>& _gameConfig;
    ITimeProvider& _time;
    ApplicationLifecycle& _lifecycle;
    IAnalytics& _analytics;
    const std::vector<INotificationFeature*>& _features;
};
