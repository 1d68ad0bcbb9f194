/*
 * Collects log lines that carry the tag and shows them in a scrolling list. Take runs for each
 * logged line and only queues it; OnUpdate then turns the queue into texts. The full log is kept
 * apart from the shown entries, so copying everything also includes lines that have left the list.
 */
#include "debug/controls/ConsoleView.h"

#include "debug/controls/DebugKit.h"
#include "engine/core/Clock.h"
#include "engine/device/Device.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/UIScroll.h"
#include "engine/ui/UIText.h"

#include <limits>

constexpr float Height = 160, TextSize = 10;
constexpr double LongPressSeconds = 0.5;
constexpr Color WarningTint = Rgb(0xFFCF5C), ErrorTint = Rgb(0xFF7A70);

static Color TintOf(Log::Level level) {
    if (level == Log::Level::Message) return White;
    return level == Log::Level::Warning ? WarningTint : ErrorTint;
}

ConsoleView::ConsoleView(Settings settings) : _settings(std::move(settings)) {
    Object().Add<DebugBox>({.fill = DebugKit::Surface, .edge = DebugKit::Line});
    _entries = DebugKit::AddScroll(Object(), DebugKit::Across(Height, 8), 5, 8);
    _scroll = *_entries->FindAbove<UIScroll>();
    Listen(Log::OnLine(), &ConsoleView::Take);
}

void ConsoleView::Take(Log::Level level, std::string_view text) {
    // An empty tag shows nothing. The tag may stand anywhere in the line, but needs its brackets.
    if (_settings.tag.empty() || text.find("[" + _settings.tag + "]") == std::string_view::npos) return;
    if (text.find("Clear console") != std::string_view::npos) return Clear();
    _log.append(text) += '\n';
    _newLines.push_back({level, std::string(text)});
}

void ConsoleView::Clear() {
    _log.clear();
    _newLines.clear();
    _entries->DestroyChildren();
}

void ConsoleView::CopyToClipboard() const {
    Device::Get().Copy(_log);
}

void ConsoleView::OnUpdate() {
    if (!_newLines.empty()) ShowNewLines();
}

void ConsoleView::ShowNewLines() {
    // The queue is emptied before the loop, so a line logged meanwhile waits for the next update
    // and does not change the vector being walked.
    for (Line& line : std::exchange(_newLines, {}))
        DebugKit::AddText(*_entries, std::move(line.text), TextSize, TintOf(line.level), DebugKit::Across(),
                          DebugKit::TextWidth);
    while (_entries->ChildCount() > _settings.maxEntries) _entries->Child(0).Destroy();
    // The new texts need their sizes before the scroll can reach the end of the longer list.
    Canvas::LayOutAll();
    _scroll->SetOffset(std::numeric_limits<float>::max());
}

void ConsoleView::OnPress(glm::vec2 position) {
    // Unscaled time keeps a long press equally long when the game is slowed or paused.
    _pressedAt = Clock::Get().UnscaledTime();
    _pressedPlace = position;
}

void ConsoleView::OnClick() {
    // Decided on release: 0.6 seconds copies the whole log, 0.3 only the entry under the place
    // first pressed.
    if (Clock::Get().UnscaledTime() - _pressedAt >= LongPressSeconds) {
        if (!_log.empty()) CopyToClipboard();
        return;
    }
    for (const auto* entry : _entries->FindAllBelow<UIText>())
        if (entry->Object().Find<UIRect>()->Contains(_pressedPlace)) Device::Get().Copy(entry->Text());
}
