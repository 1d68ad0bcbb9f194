#pragma once

#include "ui-framework/navigation/ViewEntry.h"

#include <string_view>

class IAnalytics;

inline constexpr const char* NoInternetViewId = "no_internet";

// Shown when the next level can't be loaded.
ViewEntry NoInternetPopup();

// Reports an action that failed for lack of a connection.
void LogNoInternet(IAnalytics& analytics, std::string_view placement, int errorCode);
