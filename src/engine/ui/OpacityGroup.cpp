/*
 * Gives a copied object a group with the current settings.
 */
#include "engine/ui/OpacityGroup.h"

#include "engine/scene/SceneObject.h"

void OpacityGroup::CopyLook(SceneObject& copy) const {
    copy.Add<OpacityGroup>(_settings);
}
