#pragma once

#include "ui-framework/navigation/ViewEntry.h"

ViewEntry HomeScreen();  // "home": between levels
