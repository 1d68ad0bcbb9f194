#pragma once

#include "ui-framework/navigation/ViewEntry.h"

#include <string_view>

class IAnalytics;

inline constexpr const char* NoInternetViewId = "no_internet";

// The next level could not be loaded.
ViewEntry NoInternetPopup();

// Who stood before a closed door, and why.
void LogNoInternet(IAnalytics& analytics, std::string_view placement, int errorCode);
