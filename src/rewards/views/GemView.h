#pragma once

#include "core-play/model/ElementColor.h"
#include "engine/ui/UIRect.h"

#include <optional>
#include <string_view>

// The gem that a ball of a collect event becomes. "gem_blue" is its asset id.
std::optional<ElementColor> GemColorOf(std::string_view assetId);
SceneObject& AddGem(SceneObject& parent, ElementColor color, UIRect::Settings place);
