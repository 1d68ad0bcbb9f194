#include "debug/controls/DarkDropdownField.h"

#include "debug/controls/DebugKit.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/UIText.h"
#include "ui-framework/kit/Kit.h"

#include <algorithm>

constexpr float TextSize = 13, OptionSize = 11;
constexpr Color BgSecondary = Rgb(0x2A2A2A), BorderLight = Rgb(0x505050), TextPrimary = Rgb(0xDCDCDC);
constexpr DebugBox::Settings Box{.fill = BgSecondary, .edge = BorderLight, .corner = 4};

DarkDropdownField::DarkDropdownField(Settings settings) : _settings(std::move(settings)) {
    const auto& options = _settings.options;
    _settings.chosen = std::clamp(_settings.chosen, 0, std::max(int(options.size()) - 1, 0));
    DebugKit::AddText(Object(), _settings.label, TextSize);
    SceneObject& field =
        DebugKit::AddButton(Object(), options.empty() ? " " : options[std::size_t(_settings.chosen)],
                            [this] { _list->SetActive(!_list->IsSwitchedOn()); },
                            {.textSize = TextSize, .tint = TextPrimary, .box = Box, .isWide = true})
            .Object();
    _shown = *field.FindBelow<UIText>(true);
    Kit::AddIcon(field, "ui/tip_arrow",
                 {.anchorMin{1, 0.5f}, .anchorMax{1, 0.5f}, .position{-16, 0}, .size{14, 7}}, TextPrimary);

    SceneObject& list = DebugKit::AddCard(Object(), Box, {4, 4});
    _list = *list.Parent();
    _list->SetActive(false);
    for (int i = 0; i < int(options.size()); ++i)
        DebugKit::AddButton(
            list, options[std::size_t(i)], [this, i] { Choose(i); },
            {.textSize = OptionSize, .tint = TextPrimary, .box{.fill = BgSecondary}, .isWide = true});
}

void DarkDropdownField::Choose(int option) {
    _list->SetActive(false);
    if (option == std::exchange(_settings.chosen, option)) return;
    const std::string& text = _settings.options[std::size_t(option)];
    _shown->SetText(text);
    OnChosen(text);
}
