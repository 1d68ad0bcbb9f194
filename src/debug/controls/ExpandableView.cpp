/*
 * Puts a header, a one-line summary and a scrolling window for JSON into one box, and shows them
 * depending on whether the view is expanded and tiny. The window's own switch is the only record
 * of being expanded. SetExpanded() applies the whole state, so the height, the tiny mode and a new
 * value take effect by calling it again with the current state. The JSON is written only once it
 * is to be seen.
 */
#include "debug/controls/ExpandableView.h"

#include "debug/controls/DebugKit.h"
#include "engine/device/Device.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/UIText.h"

constexpr float HeaderHeight = 30;

ExpandableView::ExpandableView(Settings settings) : _settings(std::move(settings)) {
    Object().Add<DebugBox>({.fill = DebugKit::Surface, .edge = DebugKit::Line});
    SceneObject& header = Object().AddChild("Header");
    _header = header;
    header.Add<UIRect>(DebugKit::Across(HeaderHeight, 8));
    header.Add<DebugBox>({});
    _label = DebugKit::AddText(header, _settings.label, 13, White, UIRect::Settings::Filling());
    _arrow = DebugKit::AddArrow(header, {.anchorMin{1, 0.5f}, .anchorMax{1, 0.5f}, .position{-8, 0}}, 0);
    _arrow->SetActive(_settings.expandable);
    Listen(header.Add<Button>({.pressedScale = 1}).OnClicked, &ExpandableView::Toggle);

    _summary = DebugKit::AddText(Object(), "", 11, DebugKit::Muted, DebugKit::Across(22, 8));

    SceneObject& column = DebugKit::AddScroll(Object(), DebugKit::Across(0, 8), 0, 4);
    // AddScroll() returns the inner column, but the window around it is what gets hidden and
    // resized.
    _window = *column.Parent();
    _contents = DebugKit::AddText(column, "", 10, White, DebugKit::Across(), DebugKit::TextWidth);
    _contents->SetCatchesTouches(true);
    Listen(_contents->Object().Add<Button>({.pressedScale = 1}).OnClicked,
           [this] { Device::Get().Copy(_contents->Text()); });
    // Has to come last, as it uses the header, window, summary and arrow created above.
    SetExpanded(false);
}

void ExpandableView::SetLabel(std::string label) {
    _label->SetText(std::move(label));
}

void ExpandableView::SetExpandable(bool isExpandable) {
    _settings.expandable = isExpandable;
    _arrow->SetActive(isExpandable);
}

void ExpandableView::SetExpandedHeight(float height) {
    _settings.expandedHeight = height;
    SetExpanded(IsExpanded());
}

void ExpandableView::SetTiny(bool isTiny) {
    _settings.isTiny = isTiny;
    SetExpanded(IsExpanded());
}

bool ExpandableView::IsExpanded() const {
    return _window->IsSwitchedOn();
}

void ExpandableView::Toggle() {
    if (!_settings.expandable) return;
    SetExpanded(!IsExpanded());
    OnToggled(IsExpanded());
}

void ExpandableView::SetExpanded(bool isExpanded) {
    _header->SetActive(!_settings.isTiny);
    _window->SetActive(isExpanded);
    // The expanded height includes the header: 600 leaves 570 for the window, or all 600 if tiny.
    const float height = _settings.expandedHeight - (_settings.isTiny ? 0 : HeaderHeight);
    _window->Find<UIRect>()->SetSize(DebugKit::Across(height, 8).size);
    _summary->Object().SetActive(!isExpanded && !_settings.isTiny);
    _arrow->SetRotation(isExpanded ? 180 : 0);
    // Taking the function out of _value makes the conversion run once per value and releases what
    // it captured. Expanding again shows the text that is already there.
    if (isExpanded && _value) _contents->SetText(DebugKit::PrettyPrintJson(std::exchange(_value, nullptr)()));
}

void ExpandableView::Set(std::string summary, std::function<JsonValue()> value) {
    _summary->SetText(std::move(summary));
    _value = std::move(value);
    // Converts the new value at once if the view is expanded. Otherwise it waits in _value, and a
    // later one replaces it unconverted.
    SetExpanded(IsExpanded());
}
