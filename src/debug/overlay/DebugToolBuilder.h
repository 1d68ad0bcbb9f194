#pragma once

#include <functional>
#include <string>
#include <vector>

class SceneObject;

// Takes what developers' pages offer. What is added stands below the group that was named last; groups come
// by order, then by name, and a tab comes with its first group.
class DebugToolBuilder {
public:
    DebugToolBuilder& Group(std::string name, std::string tab, int order = 0);

    // The overlay is out of sight before the command runs, unless it stays.
    DebugToolBuilder& AddButton(std::string label, std::function<void()> command, bool stays = false);
    DebugToolBuilder& AddToggle(std::string label, std::function<void(bool)> command, bool isOn = false);
    // The command gets the text when "Apply" is pressed.
    DebugToolBuilder& AddTextField(std::string label, std::string text,
                                   std::function<void(const std::string&)> command);
    DebugToolBuilder& AddDropdown(std::string label, std::vector<std::string> options,
                                  std::function<void(const std::string& option)> command, int chosen = 0);
    // A line that always shows the latest text.
    DebugToolBuilder& AddInfo(std::string label, std::function<std::string()> text);

    struct ToolGroup {
        std::string name, tab;
        int order;
        std::vector<std::function<void(SceneObject& column)>> tools;  // each adds itself
    };
    // In the order in which they are shown.
    std::vector<ToolGroup> Groups() const;

private:
    DebugToolBuilder& Add(std::function<void(SceneObject& column)> tool);

    std::vector<ToolGroup> _groups;
    std::size_t _current = 0;
};

// A page enters the overlay by being there:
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
