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
    header.Add<UIRect>(DebugKit::Across(HeaderHeight, 8));
    header.Add<DebugBox>({});
    DebugKit::AddText(header, _settings.label, 13, White, UIRect::Settings::Filling());
    _arrow = DebugKit::AddArrow(header, {.anchorMin{1, 0.5f}, .anchorMax{1, 0.5f}, .position{-8, 0}}, 0);
    _arrow->SetActive(_settings.expandable);
    Listen(header.Add<Button>({.pressedScale = 1}).OnClicked, &ExpandableView::Toggle);
    header.SetActive(!_settings.isTiny);

    _summary = DebugKit::AddText(Object(), "", 11, DebugKit::Muted, DebugKit::Across(22, 8));
    _summary->Object().SetActive(!_settings.isTiny);

    const float height = _settings.expandedHeight - (_settings.isTiny ? 0 : HeaderHeight);
    SceneObject& column = DebugKit::AddScroll(Object(), DebugKit::Across(height, 8), 0, 4);
    _window = *column.Parent();
    _window->SetActive(false);
    _contents = DebugKit::AddText(column, "", 10, White, DebugKit::Across(), DebugKit::TextWidth);
    _contents->SetCatchesTouches(true);
    Listen(_contents->Object().Add<Button>({.pressedScale = 1}).OnClicked,
           [this] { Device::Get().Copy(_contents->Text()); });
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
    _window->SetActive(isExpanded);
    _summary->Object().SetActive(!isExpanded && !_settings.isTiny);
    _arrow->SetRotation(isExpanded ? 180 : 0);
    if (isExpanded && _value) _contents->SetText(DebugKit::PrettyPrintJson(std::exchange(_value, nullptr)()));
}

void ExpandableView::Set(std::string summary, std::function<JsonValue()> value) {
    _summary->SetText(std::move(summary));
    _value = std::move(value);
    SetExpanded(IsExpanded());
}
