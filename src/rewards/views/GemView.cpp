/*
 * Recognises gem asset ids and builds a gem from four tinted sprites stacked in one rect.
 * GemColorOf yields the colour that AddGem needs, so callers can use its empty result to try other
 * kinds of art.
 */
#include "rewards/views/GemView.h"

#include "board-views/ColorUtilities.h"
#include "engine/scene/SceneObject.h"
#include "ui-framework/kit/Kit.h"

constexpr std::string_view Prefix = "gem_";

std::optional<ElementColor> GemColorOf(std::string_view assetId) {
    // Without the prefix there is no lookup; with it, only the rest of the id is looked up as a
    // colour.
    return assetId.starts_with(Prefix) ? FindColor(assetId.substr(Prefix.size())) : std::nullopt;
}

SceneObject& AddGem(SceneObject& parent, ElementColor color, UIRect::Settings place) {
    const Tones& tones = ColorUtilities::GetElementTones(color);
    SceneObject& gem = parent.AddChild("Gem");
    gem.Add<UIRect>(place);
    const std::pair<const char*, Color> layers[] = {{"events/gem_deep", tones.deep},
                                                    {"events/gem_base", tones.base},
                                                    {"events/gem_shade", tones.deep},
                                                    {"events/gem_light", tones.light}};
    // Each layer fills the gem's rect, so the sprites stay aligned at any size.
    for (const auto& [layer, tint] : layers) Kit::AddIcon(gem, layer, UIRect::Settings::Filling(), tint);
    return gem;
}
