/*
 * Builds a labelled field that opens a card with one button per option. A tap on an option goes
 * through SetValue, which closes the card, stores the index and raises OnChosen. The chosen index
 * is kept within the options, or at 0 when there are none.
 */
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

DarkDropdownField::DarkDropdownField(Settings settings) : _chosen(settings.chosen) {
    _label = DebugKit::AddText(Object(), std::move(settings.label), TextSize);
    // The callback uses _card, which is set further down; it runs only on a tap. SetOptions
    // replaces the blank text.
    SceneObject& field =
        DebugKit::AddButton(Object(), " ", [this] { _card->SetActive(!_card->IsSwitchedOn()); },
                            {.textSize = TextSize, .tint = TextPrimary, .box = Box, .isWide = true})
            .Object();
    _shown = *field.FindBelow<UIText>(true);
    Kit::AddIcon(field, "ui/tip_arrow",
                 {.anchorMin{1, 0.5f}, .anchorMax{1, 0.5f}, .position{-16, 0}, .size{14, 7}}, TextPrimary);

    _list = DebugKit::AddCard(Object(), Box, {4, 4});
    // The list lies inside the card, so the parent is what must be switched to hide the frame as
    // well.
    _card = *_list->Parent();
    _card->SetActive(false);
    SetOptions(std::move(settings.options));
}

void DarkDropdownField::SetLabel(std::string label) {
    _label->SetText(std::move(label));
}

void DarkDropdownField::SetOptions(std::vector<std::string> options) {
    _options = std::move(options);
    // A shorter list moves the choice to its last option, 5 becoming 2 with three options, without
    // raising OnChosen.
    _chosen = Clamped(_chosen);
    _shown->SetText(_options.empty() ? "" : _options[std::size_t(_chosen)]);
    _list->DestroyChildren();
    for (int i = 0; i < int(_options.size()); ++i)
        DebugKit::AddButton(
            *_list, _options[std::size_t(i)], [this, i] { SetValue(i); },
            {.textSize = OptionSize, .tint = TextPrimary, .box{.fill = BgSecondary}, .isWide = true});
}

int DarkDropdownField::Clamped(int option) const {
    // The inner max keeps the upper bound at 0 for an empty list, as std::clamp needs bounds in
    // order.
    return std::clamp(option, 0, std::max(int(_options.size()) - 1, 0));
}

void DarkDropdownField::SetValue(int option) {
    _card->SetActive(false);
    option = Clamped(option);
    // Choosing the same option only closes the card. With no options both values are 0, so this
    // also returns before the list is indexed.
    if (option == std::exchange(_chosen, option)) return;
    // A copy, so the text stays valid if a listener replaces the options.
    const std::string text = _options[std::size_t(option)];
    _shown->SetText(text);
    OnChosen(option, text);
}
