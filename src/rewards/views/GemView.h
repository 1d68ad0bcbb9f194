#pragma once

#include "core-play/model/ElementColor.h"
#include "engine/ui/UIRect.h"

#include <optional>
#include <string_view>

// The gem that a ball turns into during a collect event. Its asset id is "gem_" and the name of its colour.
std::optional<ElementColor> GemColorOf(std::string_view assetId);
SceneObject& AddGem(SceneObject& parent, ElementColor color, UIRect::Settings place);
