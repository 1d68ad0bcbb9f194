#pragma once

#include "framework/analytics/IConversionDataEvents.h"

// Stands in for the attribution service. Nobody here knows where an install came from, so it never tells.
class AttributionCallbacks final : public IConversionDataEvents {};
