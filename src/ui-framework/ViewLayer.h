#pragma once

#include "framework/records/EnumNames.h"

// What lies above what on the screen: the order of the canvases that things are shown on.
enum class ViewLayer {
    Hud = 0,
    TutorialBlocker = 5,
    LevelStart = 10,  // cards before the first move
    Screen = 20,
    Popup = 30,
    Overlay = 40,  // what any code may open over everything that is played
    Reward = 60,
    Settings = 100,
    Language = 110,
    Milestone = 500,  // unlock cards and opened tiers
    Debug = 20000,
    Ad = 30000,  // not part of the game: nothing of it lies above
};
ENUM_NAMES(ViewLayer, Hud, TutorialBlocker, LevelStart, Screen, Popup, Overlay, Reward, Settings, Language,
           Milestone, Debug, Ad)
