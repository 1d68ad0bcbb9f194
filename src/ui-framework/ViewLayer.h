#pragma once

#include "framework/records/EnumNames.h"

// The drawing order of the canvases: views with higher values lie above the others.
enum class ViewLayer {
    Hud = 0,
    TutorialBlocker = 5,
    LevelStart = 10,  // cards before the first move
    Screen = 20,
    Popup = 30,
    Overlay = 40,  // can be opened from anywhere during play
    Reward = 60,
    Settings = 100,
    Language = 110,
    Milestone = 500,  // unlock cards and opened tiers
    Debug = 20000,
    Ad = 30000,  // always on top, because it isn't part of the game
};
ENUM_NAMES(ViewLayer, Hud, TutorialBlocker, LevelStart, Screen, Popup, Overlay, Reward, Settings, Language,
           Milestone, Debug, Ad)
