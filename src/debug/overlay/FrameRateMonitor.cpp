/*
 * Averages the frame rate over about a second of unscaled time, then starts counting anew.
 */
#include "debug/overlay/FrameRateMonitor.h"

#include "engine/core/Clock.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/UIText.h"

#include <algorithm>

void FrameRateMonitor::OnUpdate() {
    const double frame = Clock::Get().UnscaledDeltaTime();
    ++_frames;
    _seconds += frame;
    _longest = std::max(_longest, frame);
    if (_seconds < 1) return;
    // 61 frames in 1.02 seconds, the longest 0.025, show "60" and "25 ms".
    Object().Find<UIText>()->SetText(fmt::format("{:.0f}\n{:.0f} ms", _frames / _seconds, 1000 * _longest));
    _frames = 0;
    _seconds = _longest = 0;
}
