#pragma once

#include <string>

class SceneObject;

// A canvas for a developers' tool. The object given back spans its safe area, and has units three times as
// large as the canvas: a phone is 360 wide.
SceneObject& AddDebugRoot(SceneObject& parent, std::string name, int order);
