/*
 * Turns the static list of debug pages into groups of tools. A tool is a function that is stored
 * here and run later, when the overlay passes it the column to build into. ConfigureAll runs the
 * pages on one shared builder, whose current group receives what the Add methods bring, and Groups
 * then returns a cleaned and sorted copy. The tools hold copies of their labels and commands, so
 * they outlive the builder.
 */
#include "debug/overlay/DebugToolBuilder.h"

#include "debug/controls/DarkDropdownField.h"
#include "debug/controls/DebugKit.h"
#include "debug/controls/TextField.h"
#include "debug/overlay/DebugToolUI.h"
#include "engine/core/Log.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/UIText.h"
#include "ui-framework/kit/Kit.h"
#include "ui-framework/kit/ToggleSwitchView.h"

#include <algorithm>

constexpr float TextSize = 13, RowHeight = 36;

// Walks the list from the page that was constructed last to the first one. Pages in different
// source files are constructed in no fixed order, so the display order should come from the
// groups' order and name.
DebugToolBuilder DebugPage::ConfigureAll() {
    DebugToolBuilder tools;
    for (const DebugPage* page = first; page; page = page->_next) {
        try {
            // Selects the nameless group first, so that a page that names no group doesn't add to
            // the last group of the page before it. It also makes sure that Add has a group to
            // use.
            page->_configure(tools.Group("", ""));
        } catch (const std::exception& error) {
            // A page that throws doesn't stop the others, and the tools it added before the error
            // stay.
            Log::Error("[DebugToolUGUI] Error in configure(): {}", error.what());
        }
    }
    return tools;
}

// Name, tab and order must all match for a group to be continued. The same name with another order
// starts a second group.
DebugToolBuilder& DebugToolBuilder::Group(std::string name, std::string tab, int order) {
    const auto found = std::ranges::find_if(_groups, [&](const ToolGroup& group) {
        return group.name == name && group.tab == tab && group.order == order;
    });
    // If nothing was found, this is the old size, which is the index of the group appended next:
    // with 3 groups it is 3. An index stays valid when the vector grows, unlike a pointer or
    // iterator.
    _current = std::size_t(found - _groups.begin());
    if (found == _groups.end()) _groups.push_back({std::move(name), std::move(tab), order, {}});
    return *this;
}

std::vector<DebugToolBuilder::ToolGroup> DebugToolBuilder::Groups() const {
    auto groups = _groups;
    // The nameless group that ConfigureAll opens is often left without tools, and would otherwise
    // give an empty tab.
    std::erase_if(groups, [](const ToolGroup& group) { return group.tools.empty(); });
    // Stable, so groups with equal order and name, as in two tabs, keep the order in which they
    // were first named.
    std::ranges::stable_sort(groups, {},
                             [](const ToolGroup& group) { return std::tie(group.order, group.name); });
    return groups;
}

// Throws std::out_of_range if no group was named before.
DebugToolBuilder& DebugToolBuilder::Add(std::function<void(SceneObject& column)> tool) {
    _groups.at(_current).tools.push_back(std::move(tool));
    return *this;
}

DebugToolBuilder& DebugToolBuilder::AddButton(std::string label, std::function<void()> command,
                                              bool closeOnClick) {
    return Add([=](SceneObject& column) {
        // The overlay is looked up when the button is built, so the column must already be below a
        // DebugToolUI.
        const auto use = [=, overlay = Ref(*column.FindAbove<DebugToolUI>())] {
            if (closeOnClick) overlay->SetOverlayVisible(false);
            command();
        };
        DebugKit::AddButton(column, label, use, {.isWide = true});
    });
}

DebugToolBuilder& DebugToolBuilder::AddToggle(std::string label, std::function<void(bool)> command,
                                              bool isOn) {
    return Add([=](SceneObject& column) {
        SceneObject& row = column.AddChild(label);
        row.Add<UIRect>(DebugKit::Across(RowHeight));
        DebugKit::AddText(row, label, TextSize, White, UIRect::Settings::Filling());
        const auto toggle =
            Kit::AddToggle(row, {.anchorMin{1, 0.5f}, .anchorMax{1, 0.5f}, .pivot{1, 0.5f}, .size{56, 30}});
        // Set before subscribing, so the command doesn't hear of the initial state. That state is
        // the value given when the page was configured.
        toggle->ApplyStateImmediate(isOn);
        toggle->OnToggleChanged.Subscribe(command).KeepForever();
    });
}

DebugToolBuilder& DebugToolBuilder::AddTextField(std::string label, std::string text,
                                                 std::function<void(const std::string&)> command) {
    return Add([=](SceneObject& column) {
        auto& field = DebugKit::AddColumn(column, 4).Add<TextField>({label, text});
        field.OnApplied.Subscribe(command).KeepForever();
    });
}

DebugToolBuilder& DebugToolBuilder::AddDropdown(
    std::string label, std::vector<std::string> options,
    std::function<void(int index, const std::string& option)> command, int chosen) {
    return Add([=](SceneObject& column) {
        auto& field = DebugKit::AddColumn(column, 4).Add<DarkDropdownField>({label, options, chosen});
        field.OnChosen.Subscribe(command).KeepForever();
    });
}

namespace {
// Asks its function for the text at each update and writes it to the UIText on the same object,
// which must exist. The function should therefore be cheap.
class InfoLine final : public Component {
public:
    struct Settings {
        std::function<std::string()> text;
    };
    explicit InfoLine(Settings settings) : _text(std::move(settings.text)) {}
    void OnUpdate() override { Object().Find<UIText>()->SetText(_text()); }

private:
    std::function<std::string()> _text;
};
}  // namespace

DebugToolBuilder& DebugToolBuilder::AddInfo(std::string label, std::function<std::string()> text) {
    return Add([=](SceneObject& column) {
        if (!label.empty()) DebugKit::AddText(column, label, TextSize, DebugKit::Muted);
        // The blank text is a placeholder until the first update of InfoLine.
        DebugKit::AddText(column, " ", TextSize).Object().Add<InfoLine>({text});
    });
}
