#pragma once

#include <string>

class SceneObject;

// Adds a canvas for a debug tool and returns an object that fills its safe area. One unit below it is three
// canvas units, so a phone is 360 wide.
SceneObject& AddDebugRoot(SceneObject& parent, std::string name, int order);
