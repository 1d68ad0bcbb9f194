#pragma once

class SceneObject;

// Praises balls that are swallowed in quick succession.
void AddComboView(SceneObject& header);
