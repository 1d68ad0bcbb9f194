#pragma once

#include <string>
#include <string_view>
#include <vector>

// The keys of a desk and the letters that a player types, be it on the screen. The same for everybody during
// a frame.
class Keyboard {
public:
    static Keyboard& Get();

    // Whether this key went down, by its name: "F1".
    bool WasPressed(std::string_view key) const;
    // What was typed, in UTF-8: '\b' takes a letter back, '\n' ends the input.
    const std::string& Typed() const { return _typed; }

    // On devices without keys a keyboard comes over the lower part of the screen.
    void Open();
    void Close();
    bool IsOnScreen() const { return _isOnScreen; }

    // What the device or a test reports.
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
