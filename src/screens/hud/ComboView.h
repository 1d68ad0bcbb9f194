#pragma once

class SceneObject;

// Praises balls that are swallowed in quick succession, below the countdown of levels that have one.
void AddComboView(SceneObject& header, SceneObject& countdown);
