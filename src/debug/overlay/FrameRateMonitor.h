#pragma once

#include "engine/scene/Component.h"

// Shows in its object's text how many frames the last second had, and the longest of them.
class FrameRateMonitor final : public Component {
public:
    void OnUpdate() override;

private:
    int _frames = 0;
    double _seconds = 0, _longest = 0;
};
