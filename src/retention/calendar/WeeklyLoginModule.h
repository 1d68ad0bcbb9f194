#pragma once

#include "engine/core/Kept.h"
#include "engine/core/Task.h"
#include "liveops/features/FeatureIds.h"
#include "screens/home/LobbyIconsView.h"
#include "ui-framework/navigation/ViewEntry.h"

class DailyLoginService;
class IFeaturesModel;
class Navigation;

inline constexpr const char* CalendarViewId = "calendar";
inline constexpr const char* MissedDayViewId = "missed_day";
ViewEntry CalendarPopup();
ViewEntry MissedDayPopup();

// Opens the calendar: automatically once a day, or from its home screen icon. After a missed day the player
// first decides about the streak.
class WeeklyLoginModule final : public ILobbyFeature, public Kept {
public:
    WeeklyLoginModule(DailyLoginService& login, IFeaturesModel& features, Navigation& navigation);

    FeatureId Id() const override { return FeatureIds::WeeklyReward; }
    Sprite Icon() const override { return "home/icon_calendar"; }
    LobbyIconState GetState() const override;
    void Open() override;

    // Whether something can be claimed and the calendar wasn't opened today.
    bool WantsToOpen() const;
    // Opens the calendar if it wants to. The delay lets the player see the current screen first.
    void TryAutoOpenDailyLogin(double afterSeconds = 0, CancellationToken token = {});
    // Reopens the calendar after it closes, because a day was missed while it was open.
    void OpenAnew() { _opensAnew = true; }
    // True from the request on, even before the popup appears.
    bool IsOpen() const { return _isOpen; }

private:
    bool CanOpen() const;
    Task<> Show(double afterSeconds, CancellationToken token);

    DailyLoginService& _login;
    IFeaturesModel& _features;
    Navigation& _navigation;
    bool _isOpen = false, _opensAnew = false;
};
