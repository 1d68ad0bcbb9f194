/*
 * Shows a data file as scrolling text in a box that is one large copy button. Refresh() reads the
 * file anew, so a tap copies the text as last shown, including the formatting of JSON.
 */
#include "debug/controls/FileView.h"

#include "debug/controls/DebugKit.h"
#include "engine/device/DataFile.h"
#include "engine/device/Device.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/UIText.h"
#include "framework/json/Json.h"

constexpr float Height = 120;

FileView::FileView(Settings settings) : _settings(std::move(settings)) {
    Object().Add<DebugBox>({.fill = DebugKit::Surface, .edge = DebugKit::Line});
    SceneObject& column = DebugKit::AddScroll(Object(), DebugKit::Across(Height, 8), 0, 8);
    _contents = DebugKit::AddText(column, "", 10, White, DebugKit::Across(), DebugKit::TextWidth);
    Listen(Object().Add<Button>({.pressedScale = 1}).OnClicked, [this] {
        if (_contents->Text() != _settings.emptyText) Device::Get().Copy(_contents->Text());
    });
}

void FileView::Refresh() {
    const bool hasExtension = _settings.file.find('.') != std::string::npos;
    // "save" becomes "save.json", while "log.txt" stays as it is.
    const DataFile file(Device::Get().DataFolder() / (_settings.file + (hasExtension ? "" : ".json")));
    // An empty name would lead to a file called ".json", so nothing is read.
    std::string text = _settings.file.empty() ? "" : file.Read();
    if (Json::IsBlank(text)) {
        text = _settings.emptyText;
    } else if (file.Path().extension() == ".json") {
        // Text that can't be parsed is shown as it was read.
        if (const auto json = Json::Parse(text)) text = DebugKit::PrettyPrintJson(json.Value());
    }
    _contents->SetText(std::move(text));
}
