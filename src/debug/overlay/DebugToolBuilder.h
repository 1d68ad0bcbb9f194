#pragma once

#include <functional>
#include <string>
#include <vector>

class SceneObject;

// Collects the tools of the debug pages, each in the group that its page named last. Groups are sorted by
// order, then by name, and a tab is placed by its first group.
class DebugToolBuilder {
public:
    DebugToolBuilder& Group(std::string name, std::string tab, int order = 0);

    DebugToolBuilder& AddButton(std::string label, std::function<void()> command) {
        return AddButton(std::move(label), std::move(command), false);
    }
    // Hides the overlay before running the command.
    DebugToolBuilder& AddClosingButton(std::string label, std::function<void()> command) {
        return AddButton(std::move(label), std::move(command), true);
    }
    DebugToolBuilder& AddToggle(std::string label, std::function<void(bool)> command, bool isOn = false);
    // The command gets the text when "Apply" is pressed.
    DebugToolBuilder& AddTextField(std::string label, std::string text,
                                   std::function<void(const std::string&)> command);
    DebugToolBuilder& AddDropdown(std::string label, std::vector<std::string> options,
                                  std::function<void(int index, const std::string& option)> command,
                                  int chosen = 0);
    // A line of text that is polled every frame.
    DebugToolBuilder& AddInfo(std::string label, std::function<std::string()> text);

    struct ToolGroup {
        std::string name, tab;
        int order;
        std::vector<std::function<void(SceneObject& column)>> tools;  // each adds itself to the column
    };
    // In display order.
    std::vector<ToolGroup> Groups() const;

private:
    DebugToolBuilder& Add(std::function<void(SceneObject& column)> tool);
    DebugToolBuilder& AddButton(std::string label, std::function<void()> command, bool closeOnClick);

    std::vector<ToolGroup> _groups;
    std::size_t _current = 0;
};

// A static instance adds its page to the overlay:
//
//     static const DebugPage page([](DebugToolBuilder& tools) {
//         tools.Group("Active Level", "Game").AddButton("Win Active Level", &WinLevel);
//     });
class DebugPage {
public:
    using Configure = void (*)(DebugToolBuilder& tools);
    explicit DebugPage(Configure configure) : _configure(configure), _next(first) { first = this; }
    DebugPage(const DebugPage&) = delete;
    DebugPage& operator=(const DebugPage&) = delete;

    static DebugToolBuilder ConfigureAll();

private:
    static inline const DebugPage* first = nullptr;

    Configure _configure;
    const DebugPage* _next;
};
