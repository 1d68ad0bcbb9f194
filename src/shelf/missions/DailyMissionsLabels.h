#pragma once

#include "engine/container/Resolver.h"
#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/UIText.h"
#include "events/missions/DailyMissionsService.h"
#include "framework/time/ITimeProvider.h"
#include "shelf/timers/BrindlemoorBaseTimerBridge.h"

// Shows the day's mission points in the text of its object.
class DailyMissionsPtsWidget final : public Component {
public:
    void Inject(Resolver& from) override { from.Fill(_missions); }
    void OnCreate() override {
        Listen(_missions->OnPtsChanged, &DailyMissionsPtsWidget::Refresh);
        Refresh();
    }

private:
    void Refresh() { Object().Find<UIText>()->SetText(std::to_string(_missions->Points())); }

    DailyMissionsService* _missions = nullptr;
};

// Counts down to the next day of missions.
class DailyMissionTimerBridge final : public BrindlemoorBaseTimerBridge {
public:
    // Days follow the device's clock, from which the timer's clock may differ.
    DateTime GetEndTime() const override { return _time->Now() + DailyMissionsService::GetTimeUntilReset(); }

    void Inject(Resolver& from) override {
        from.Fill(_missions);
        from.Fill(_time);
    }
    void OnCreate() override { Listen(_missions->OnDayRolled, &DailyMissionTimerBridge::SetEndTime); }

private:
    DailyMissionsService* _missions = nullptr;
    ITimeProvider* _time = nullptr;
};
