#include "app/views/ViewForesight.h"

#include "engine/core/Clock.h"
#include "engine/device/Input.h"
#include "ui-framework/navigation/NavigationTree.h"

#include <iterator>

constexpr const char* Likely[] = {"pause", "restart", "win", "home", "wisdom_progress", "claim_chest"};
constexpr double RestSeconds = 0.7;

void ViewForesight::Tick() {
    if (_next == std::size(Likely)) return;
    const double now = Clock::Get().UnscaledTime();
    if (_restsSince == 0 || !Input::Get().Touches().empty()) _restsSince = now;
    if (now - _restsSince < RestSeconds) return;
    _restsSince = now;
    _navigation.Prepare(Likely[_next++]);
}
