#pragma once

#include "engine/core/Event.h"

#include <filesystem>
#include <memory>
#include <optional>
#include <string>

#include <glm/vec2.hpp>

// The device that the game runs on, and its events.
class Device {
public:
    static Device& Get();

    // In pixels from the lower left corner.
    struct Area {
        glm::vec2 corner{0.0f};
        glm::vec2 size{0.0f};
        bool operator==(const Area&) const = default;
    };
    glm::vec2 ScreenSize() const { return _screenSize; }
    // The part without notches and rounded corners.
    const Area& SafeArea() const { return _safeArea; }
    Event<> OnScreenChanged;
    void SetScreen(glm::vec2 size) { SetScreen(size, {{}, size}); }
    void SetScreen(glm::vec2 size, Area safeArea);

    Event<bool> OnPaused;   // true when the game goes to the background
    Event<bool> OnFocused;  // true when it gains the input focus
    bool IsPaused() const { return _isPaused; }
    void SetPaused(bool isPaused);
    void SetFocused(bool isFocused);

    bool IsQuitting() const { return _isQuitting; }
    void Quit() { _isQuitting = true; }

    // The deep link that launched the game, if any. OnLink is raised for later ones.
    const std::string& LaunchLink() const { return _launchLink; }
    Event<const std::string&> OnLink;
    void SetLaunchLink(std::string link) { _launchLink = std::move(link); }

    // The title of the window, and the default name of the data folder.
    const std::string& GameName() const { return _gameName; }
    void SetGameName(std::string name) { _gameName = std::move(name); }

    // The device's language, such as "de". Empty if unknown.
    const std::string& Language() const { return _language; }
    void SetLanguage(std::string language) { _language = std::move(language); }

    // The folder of the player's data. Must be set before anything is read from it.
    const std::filesystem::path& DataFolder() const { return _dataFolder; }
    void SetDataFolder(std::filesystem::path folder);
    // Where the system keeps the data of a program with the game's name.
    std::filesystem::path DefaultDataFolder() const;

    // Whether a network is connected, which doesn't guarantee internet access.
    bool IsOnline() const;
    // Overrides the detection.
    void SetOnline(bool isOnline) { _isOnline = isOnline; }

    // 160 if the system doesn't know it.
    float DotsPerInch() const;
    // Overrides the detection.
    void SetDotsPerInch(float dots) { _dotsPerInch = dots; }

    // Copies a text to the clipboard.
    void Copy(std::string text);
    const std::string& Copied() const { return _copied; }

    bool CanVibrate();
    void Vibrate(float strength, float seconds);

    // Processes pending system events: touches, keys, window changes and links.
    void ReadSystemEvents();

private:
    void OpenVibration();

    glm::vec2 _screenSize{1080, 2340};
    Area _safeArea{{}, _screenSize};
    std::string _gameName = "game";
    std::filesystem::path _dataFolder;
    std::string _launchLink;
    std::string _language;
    std::string _copied;
    std::optional<bool> _isOnline;
    float _dotsPerInch = 0;
    bool _isPaused = false;
    bool _isQuitting = false;
    bool _isVibrationAsked = false;
    std::shared_ptr<struct _SDL_Haptic> _vibration;
};
