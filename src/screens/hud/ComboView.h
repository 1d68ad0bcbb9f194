#pragma once

class SceneObject;

// Announces combos: balls swallowed in quick succession. Placed below the countdown if the level has one.
void AddComboView(SceneObject& header, SceneObject& countdown);
