/*
 * Builds a label above a box with a value, and copies the value on a tap. The two text components
 * hold the only copies of the strings, so the getters read what is shown and a new text is also
 * what the next tap copies.
 */
#include "debug/controls/CopyField.h"

#include "debug/controls/DebugKit.h"
#include "engine/device/Device.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/UIText.h"

constexpr float BoxHeight = 30, BoxMargin = 8;

CopyField::CopyField(Settings settings) {
    Object().Add<DebugBox>({});
    _label =
        DebugKit::AddText(Object(), std::move(settings.label), 11, DebugKit::Muted, DebugKit::Across(18));
    SceneObject& box = Object().AddChild("Box");
    box.Add<UIRect>(DebugKit::Across(BoxHeight));
    box.Add<DebugBox>({.fill = DebugKit::Surface, .edge = DebugKit::Line});
    _value =
        DebugKit::AddText(box, std::move(settings.text), 13, White, UIRect::Settings::Filling(BoxMargin));
    Listen(Object().Add<Button>({.pressedScale = 1}).OnClicked, [this] {
        // A default Settings supplies the "--" that stands for no value, so neither it nor an
        // empty text replaces what is on the clipboard.
        if (!Text().empty() && Text() != Settings().text) Device::Get().Copy(Text());
    });
}

const std::string& CopyField::Label() const {
    return _label->Text();
}

const std::string& CopyField::Text() const {
    return _value->Text();
}

void CopyField::SetLabel(std::string label) {
    _label->SetText(std::move(label));
}

void CopyField::SetText(std::string text) {
    _value->SetText(std::move(text));
}
