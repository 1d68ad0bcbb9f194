#pragma once

#include <string>
#include <string_view>
#include <vector>

// Key presses and typed text, constant during a frame.
class Keyboard {
public:
    static Keyboard& Get();

    // Whether this key was pressed in this frame, by its name: "F1".
    bool WasPressed(std::string_view key) const;
    // The text typed in this frame, in UTF-8. '\b' is a backspace, '\n' ends the input.
    const std::string& Typed() const { return _typed; }

    // Show and hide the on-screen keyboard, which covers the lower part of the screen.
    void Open();
    void Close();
    bool IsOnScreen() const { return _isOnScreen; }

    // Reported by the device or a test.
    void Press(std::string_view key) { _reportedKeys.emplace_back(key); }
    void Type(std::string_view text) { _reportedText += text; }
    void SetOnScreen(bool isOnScreen) { _isOnScreen = isOnScreen; }

    // For the frame loop.
    void BeginFrame();

private:
    std::vector<std::string> _pressed, _reportedKeys;
    std::string _typed, _reportedText;
    bool _isOnScreen = false;
};
