#pragma once

#include "engine/core/Event.h"

#include <filesystem>
#include <memory>
#include <optional>
#include <string>

#include <glm/vec2.hpp>

// The device that the game runs on, and what it reports.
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
    // What no notch and no rounded corner covers.
    const Area& SafeArea() const { return _safeArea; }
    Event<> OnScreenChanged;
    void SetScreen(glm::vec2 size) { SetScreen(size, {{}, size}); }
    void SetScreen(glm::vec2 size, Area safeArea);

    // The player leaves and comes back.
    Event<bool> OnPaused;   // true when the game goes to the background
    Event<bool> OnFocused;  // true when it gets the player's attention
    bool IsPaused() const { return _isPaused; }
    void SetPaused(bool isPaused);
    void SetFocused(bool isFocused);

    bool IsQuitting() const { return _isQuitting; }
    void Quit() { _isQuitting = true; }

    // The link that opened the game, if any, and those that come while it runs.
    const std::string& LaunchLink() const { return _launchLink; }
    Event<const std::string&> OnLink;
    void SetLaunchLink(std::string link) { _launchLink = std::move(link); }

    // Names the window and, unless another is set, the folder of the player's data.
    const std::string& GameName() const { return _gameName; }
    void SetGameName(std::string name) { _gameName = std::move(name); }

    // What the player reads elsewhere on the device, like "de". Empty when nothing tells.
    const std::string& Language() const { return _language; }
    void SetLanguage(std::string language) { _language = std::move(language); }

    // Where the player's data lies. Set before anything is read from it.
    const std::filesystem::path& DataFolder();
    void SetDataFolder(std::filesystem::path folder);

    // Whether there is a network that could lead to the internet.
    bool IsOnline() const;
    // For who wants to see the game without one, or with.
    void SetOnline(bool isOnline) { _isOnline = isOnline; }

    // Puts a text on the clipboard.
    void Copy(std::string text);
    const std::string& Copied() const { return _copied; }

    bool CanVibrate();
    void Vibrate(float strength, float seconds);

    // Takes over what the system has reported since the last frame: touches, the window, links.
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
    bool _isPaused = false;
    bool _isQuitting = false;
    bool _isVibrationAsked = false;
    std::shared_ptr<struct _SDL_Haptic> _vibration;
};
