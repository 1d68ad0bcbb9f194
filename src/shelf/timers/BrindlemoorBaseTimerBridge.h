#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"
#include "ui-framework/kit/TimerView.h"

// Supplies the TimerView of its object with the end of a countdown.
class BrindlemoorBaseTimerBridge : public Component {
public:
    virtual DateTime GetEndTime() const = 0;

    void OnEnable() override { SetEndTime(); }

protected:
    void SetEndTime() { Object().Find<TimerView>()->SetEndTime(GetEndTime()); }
};
