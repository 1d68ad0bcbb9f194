/*
 * Turns touches and typed characters into an edited text. OnUpdate() moves the focus with each new
 * touch and, while focused, passes the typed characters to Take(), which edits _text and redraws
 * it with a bar as the caret. Typing raises no event; the button reports _text.
 */
#include "debug/controls/TextField.h"

#include "debug/controls/DebugKit.h"
#include "engine/core/Strings.h"
#include "engine/device/Input.h"
#include "engine/device/Keyboard.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/UIText.h"

constexpr float Height = 32, ApplyWidth = 70, Gap = 8, TextSize = 13;

TextField::TextField(Settings settings) : _text(std::move(settings.text)) {
    _label = DebugKit::AddText(Object(), std::move(settings.label), TextSize);
    SceneObject& row = Object().AddChild("Row");
    row.Add<UIRect>(DebugKit::Across(Height));
    SceneObject& box = row.AddChild("Box");
    _box = box.Add<UIRect>({.anchorMin{0}, .anchorMax{1}, .pivot{0}, .size{-ApplyWidth - Gap, 0}});
    box.Add<DebugBox>({.fill = DebugKit::SurfaceStrong, .edge = DebugKit::Line});
    _shown = DebugKit::AddText(box, _text, TextSize, White, UIRect::Settings::Filling(8));

    Button& apply = DebugKit::AddButton(row, "Apply", [this] { OnApplied(_text); });
    // AddButton() has sized the button to its caption. This pins it to the right edge, in the room
    // the box leaves free, at a fixed size that DebugKit::SetText() would overwrite.
    auto* const place = apply.Object().Find<UIRect>();
    place->SetAnchors({1, 0.5f}, {1, 0.5f});
    place->SetPivot({1, 0.5f});
    place->SetSize({ApplyWidth, Height});
}

void TextField::SetLabel(std::string label) {
    _label->SetText(std::move(label));
}

void TextField::SetInput(std::string text) {
    _text = std::move(text);
    Show();
}

void TextField::OnUpdate() {
    // A touch on "Apply" is outside the box too, so it ends typing, but _text stays. If several
    // touches begin at once, the last one decides.
    for (const Touch& touch : Input::Get().Touches())
        if (touch.phase == TouchPhase::Began) SetTyping(_box->Contains(touch.position));
    if (_isTyping) Take(Keyboard::Get().Typed());
}

void TextField::Take(std::string_view typed) {
    if (typed.empty()) return;
    for (const char letter : typed) {
        // Enter ends typing and drops the rest: "ab\ncd" adds only "ab". SetTyping() does the
        // redraw here.
        if (letter == '\n') return SetTyping(false);
        if (letter == '\b')
            DropLastLetter(_text);
        else
            _text += letter;
    }
    Show();
}

void TextField::SetTyping(bool isTyping) {
    // A field without the focus must not close the keyboard, which another field may be using.
    if (isTyping == _isTyping) return;
    _isTyping = isTyping;
    isTyping ? Keyboard::Get().Open() : Keyboard::Get().Close();
    Show();
}

void TextField::Show() {
    if (_shown) _shown->SetText(_isTyping ? _text + "|" : _text);  // may already be destroyed with this
}
