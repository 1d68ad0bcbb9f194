#include "app/views/ViewForesight.h"

#include "engine/core/Clock.h"
#include "engine/device/Input.h"
#include "ui-framework/navigation/NavigationTree.h"

#include <span>
#include <utility>

// Soonest first.
constexpr const char* AfterLevel[] = {"win",         "home",  "wisdom_progress", "chest_overlay",
                                      "claim_chest", "pause", "restart"};
constexpr const char* FromHome[] = {"chest_overlay", "claim_chest",    "booster_unlock", "calendar",
                                    "lucky_wheel",   "daily_missions", "settings",       "season"};
constexpr double RestSeconds = 0.5;

ViewForesight::ViewForesight(NavigationTree& navigation)
    : _navigation(navigation),
      _opening(navigation.OnOpened.Subscribe([this](const std::string&) { _next = 0; })) {}

void ViewForesight::Tick() {
    const bool isHome = _navigation.ActiveScreen().has_value();
    if (std::exchange(_isHome, isHome) != isHome) _next = 0;
    const auto likely = isHome ? std::span<const char* const>(FromHome) : AfterLevel;
    if (_next == likely.size()) return;
    const double now = Clock::Get().UnscaledTime();
    if (_restsSince == 0 || !Input::Get().Touches().empty()) _restsSince = now;
    if (now - _restsSince < RestSeconds) return;
    _restsSince = now;
    _navigation.Prepare(likely[_next++]);
}
