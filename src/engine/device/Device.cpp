/*
 * Connects the game to SDL and the system. ReadSystemEvents drains SDL's queue and passes touches
 * to Input, keys and text to Keyboard, and window changes to the setters here, which store the new
 * state and then raise the events. Handlers run inside Guarded. Touches are cancelled when the
 * screen changes, the game is paused or the focus is lost, since their releases may never arrive
 * or no longer fit.
 */
#include "engine/device/Device.h"

#include "engine/core/Guard.h"
#include "engine/core/Log.h"
#include "engine/core/ProcessWide.h"
#include "engine/device/DataFile.h"
#include "engine/device/Input.h"
#include "engine/device/Keyboard.h"

#include <SDL2/SDL.h>

#include <ifaddrs.h>
#include <net/if.h>
#include <time.h>

#include <cmath>
#include <cstdlib>
#include <utility>

Device& Device::Get() {
    static ProcessWide<Device> device;
    return *device;
}

void Device::SetScreen(glm::vec2 size, Area safeArea) {
    if (size == _screenSize && safeArea == _safeArea) return;
    // Stored before the event is raised, so that handlers already read the new size and safe area.
    _screenSize = size;
    _safeArea = safeArea;
    Input::Get().CancelAll();  // their positions refer to the old screen
    Guarded("Device", [this] { OnScreenChanged(); });
}

void Device::SetPaused(bool isPaused) {
    // One pause can be reported twice, by the window and by the app's lifecycle. Only the first
    // report raises OnPaused.
    if (isPaused == _isPaused) return;
    _isPaused = isPaused;
    if (isPaused)
        Input::Get().CancelAll();
    else
        tzset();  // the time zone may have changed
    Guarded("Device", [this] { OnPaused(_isPaused); });
}

void Device::SetFocused(bool isFocused) {
    if (!isFocused) Input::Get().CancelAll();
    Guarded("Device", [&] { OnFocused(isFocused); });
}

std::filesystem::path Device::DefaultDataFolder() const {
    // By the desktop's rules, only an absolute path counts as set. SDL would take any.
    const char* home = std::getenv("XDG_DATA_HOME");
    // An empty value is dropped as well, since its first character is the terminator. SDL then
    // uses its default below the home folder. This changes the environment of the whole process.
    if (home && *home != '/') unsetenv("XDG_DATA_HOME");
    // SDL allocates this string, so SDL_free has to release it. The returned path holds its own
    // copy.
    const std::unique_ptr<char, decltype(&SDL_free)> folder(SDL_GetPrefPath(nullptr, _gameName.c_str()),
                                                            &SDL_free);
    return folder ? folder.get() : "data";
}

bool Device::IsOnline() const {
    if (_isOnline) return *_isOnline;
    ifaddrs* networks = nullptr;
    // If the networks can't be listed, the device counts as online.
    if (getifaddrs(&networks) != 0) return true;
    bool isOnline = false;
    for (const ifaddrs* each = networks; each && !isOnline; each = each->ifa_next) {
        // An interface without an address has a null ifa_addr.
        const int family = each->ifa_addr ? each->ifa_addr->sa_family : AF_UNSPEC;
        isOnline = (family == AF_INET || family == AF_INET6) && each->ifa_flags & IFF_RUNNING &&
                   !(each->ifa_flags & IFF_LOOPBACK);
    }
    freeifaddrs(networks);
    return isOnline;
}

float Device::DotsPerInch() const {
    float dots = _dotsPerInch;
    // An override of zero or less counts as none, so the system is asked.
    if (dots <= 0) SDL_GetDisplayDPI(0, &dots, nullptr, nullptr);
    return dots > 0 ? dots : 160;
}

void Device::SetDataFolder(std::filesystem::path folder) {
    _dataFolder = std::move(folder);
    DataFile::Recover(_dataFolder);
}

void Device::Copy(std::string text) {
    // Kept here too, so that Copied returns the text even where the clipboard can't be set.
    _copied = std::move(text);
    SDL_SetClipboardText(_copied.c_str());  // fails without a window, which is fine
}

void Device::OpenVibration() {
    // Only the first call looks for a device. Its result stands, so a failure is logged once and
    // not retried.
    if (std::exchange(_isVibrationAsked, true)) return;
    const bool isReady = SDL_InitSubSystem(SDL_INIT_HAPTIC) == 0;
    // Having no such device is normal and not worth a warning, unlike the failures below.
    if (isReady && SDL_NumHaptics() == 0) return;
    SDL_Haptic* haptic = isReady ? SDL_HapticOpen(0) : nullptr;
    // Stored only when it is ready to rumble, so a non-null pointer is all that CanVibrate has to
    // test. The shared pointer closes the device.
    if (haptic && SDL_HapticRumbleInit(haptic) == 0) return _vibration.reset(haptic, &SDL_HapticClose);
    Log::Warning("Failed to check haptic availability: {}", SDL_GetError());
    if (haptic) SDL_HapticClose(haptic);
}

bool Device::CanVibrate() {
    OpenVibration();
    return _vibration != nullptr;
}

void Device::Vibrate(float strength, float seconds) {
    // Rounded to the nearest millisecond: 0.0156 seconds become 16, not 15.
    const auto milliseconds = Uint32(std::lround(seconds * 1000));
    if (CanVibrate() && SDL_HapticRumblePlay(_vibration.get(), strength, milliseconds) != 0)
        Log::Warning("Failed to perform haptic feedback: {}", SDL_GetError());
}

static void ReadKey(SDL_Keycode key, bool isRepeated) {
    Keyboard& keyboard = Keyboard::Get();
    // A held key is pressed once, but its repeats still reach the lines below, so holding
    // backspace goes on deleting. These keys are typed here because SDL sends no text event for
    // them.
    if (!isRepeated) keyboard.Press(SDL_GetKeyName(key));
    if (key == SDLK_BACKSPACE) keyboard.Type("\b");
    if (key == SDLK_RETURN || key == SDLK_KP_ENTER) keyboard.Type("\n");
}

static void ReadWindowChange(Uint8 change) {
    Device& device = Device::Get();
    // Minimising pauses the game; losing the focus alone doesn't.
    if (change == SDL_WINDOWEVENT_MINIMIZED) device.SetPaused(true);
    if (change == SDL_WINDOWEVENT_RESTORED) device.SetPaused(false);
    if (change == SDL_WINDOWEVENT_FOCUS_GAINED) device.SetFocused(true);
    if (change == SDL_WINDOWEVENT_FOCUS_LOST) device.SetFocused(false);
}

// Ignores the mouse events that SDL synthesises from touches, which would act as a second finger.
static bool IsFinger(const SDL_MouseButtonEvent& mouse) {
    return mouse.which != SDL_TOUCH_MOUSEID && mouse.button == SDL_BUTTON_LEFT;
}

void Device::ReadSystemEvents() {
    Input& input = Input::Get();
    const auto fromMouse = [this](Uint32 windowId, int x, int y) {
        // Stays 1 by 1 if the window no longer exists, which avoids a division by zero.
        int width = 1, height = 1;
        if (SDL_Window* window = SDL_GetWindowFromID(windowId)) SDL_GetWindowSize(window, &width, &height);
        // Scales from window units, counted from the top left, to screen pixels from the lower
        // left. In a window of 540 by 1170 on a screen of 1080 by 2340, the point (270, 234) gives
        // the fractions 0.5 and 0.8, and so (540, 1872).
        return glm::vec2(float(x) / float(width), 1 - float(y) / float(height)) * _screenSize;
    };
    const auto fromTouch = [this](const SDL_TouchFingerEvent& touch) {
        // SDL already gives touches as fractions of the window, so only y has to be flipped.
        return glm::vec2(touch.x, 1 - touch.y) * _screenSize;
    };

    SDL_Event event;
    while (SDL_PollEvent(&event)) {
        switch (event.type) {
            case SDL_MOUSEBUTTONDOWN:
                if (IsFinger(event.button))
                    input.Press(0, fromMouse(event.button.windowID, event.button.x, event.button.y));
                break;
            case SDL_MOUSEMOTION:
                // Also reported while no button is down. Input drops moves of a finger that isn't
                // touching.
                if (event.motion.which != SDL_TOUCH_MOUSEID)
                    input.Move(0, fromMouse(event.motion.windowID, event.motion.x, event.motion.y));
                break;
            case SDL_MOUSEBUTTONUP:
                if (IsFinger(event.button))
                    input.Release(0, fromMouse(event.button.windowID, event.button.x, event.button.y));
                break;
            case SDL_FINGERDOWN:
                input.Press(int(event.tfinger.fingerId), fromTouch(event.tfinger));
                break;
            case SDL_FINGERMOTION:
                input.Move(int(event.tfinger.fingerId), fromTouch(event.tfinger));
                break;
            case SDL_FINGERUP:
                input.Release(int(event.tfinger.fingerId), fromTouch(event.tfinger));
                break;
            case SDL_KEYDOWN:
                ReadKey(event.key.keysym.sym, event.key.repeat != 0);
                break;
            case SDL_TEXTINPUT:
                Keyboard::Get().Type(event.text.text);
                break;
            case SDL_WINDOWEVENT:
                ReadWindowChange(event.window.event);
                break;
            case SDL_APP_WILLENTERBACKGROUND:
                SetPaused(true);
                break;
            case SDL_APP_DIDENTERFOREGROUND:
                SetPaused(false);
                break;
            // Links arrive as dropped files, too.
            case SDL_DROPFILE: {
                // SDL leaves the name to the receiver. It is copied and freed before the handlers
                // run, so nothing they do can leak it.
                const std::string link = event.drop.file;
                SDL_free(event.drop.file);
                Guarded("Device", [&] { OnLink(link); });
                break;
            }
            case SDL_QUIT:
                // Only sets a flag; the remaining events are still processed.
                Quit();
                break;
        }
    }
    // Asked on each call, so that a keyboard hidden by the player is noticed without a call of
    // Close.
    Keyboard::Get().SetOnScreen(SDL_IsScreenKeyboardShown(SDL_GetKeyboardFocus()));
}
