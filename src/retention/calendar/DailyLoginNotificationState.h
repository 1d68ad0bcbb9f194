/*
 * Translates the calendar's snapshot into the few values that reminders need, reading it anew at
 * each call.
 */
#pragma once

#include "liveops/features/FeatureIds.h"
#include "liveops/features/FeaturesModel.h"
#include "liveops/notifications/NotificationConditions.h"
#include "retention/calendar/DailyLoginService.h"

// Provides the state of the daily gift for reminders, once the calendar is unlocked.
class DailyLoginNotificationState final : public INotificationFeatureState {
public:
    DailyLoginNotificationState(DailyLoginService& calendar, IFeaturesModel& features)
        : _calendar(calendar), _features(features) {}

    void Describe(NotificationFeatures& features) const override {
        const auto feature = _features.GetFeature(FeatureIds::WeeklyReward);
        const DailyLoginSnapshot calendar = _calendar.Read();
        // `isCollectedToday` really means that nothing can be collected now, which also holds if
        // no card is due. `untilNext` is the time to the reset once the cycle is complete, and
        // zero before.
        features.dailyGift = {.isUnlocked = calendar.isEnabled && feature && feature.Value().isUnlocked,
                              .isCollectedToday = !calendar.HasActionableReward(),
                              .untilNext = calendar.IsComplete() ? calendar.timeUntilReset : TimeSpan{}};
    }

private:
    DailyLoginService& _calendar;
    IFeaturesModel& _features;
};
