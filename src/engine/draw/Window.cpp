/*
 * Opens an SDL window with an OpenGL ES 3 context and reports its size in pixels to the device.
 * Opening closes an earlier window, starts SDL's video on first use, and then creates window and
 * context; a failure closes both and throws. Presenting ends each drawn frame and picks up a
 * changed size.
 */
#include "engine/draw/Window.h"

#include "engine/core/Log.h"
#include "engine/core/ProcessWide.h"
#include "engine/device/Device.h"

#include <SDL2/SDL.h>
#include <epoxy/gl.h>

#include <algorithm>
#include <stdexcept>

// The share of the desktop that the window may take, which leaves room for its frame.
constexpr float DeskShare = 0.9f;

// Kept outside the window object, so that destructors such as TextureStack's can ask for it
// without needing that object.
static bool isOpen = false;

Window& Window::Get() {
    static ProcessWide<Window> window;
    return *window;
}

bool Window::IsOpen() {
    return isOpen;
}

// Both sides shrink by the same share, which never exceeds 1. On a usable desktop of 1920 x 1040
// the share for 1080 x 2340 is 0.9 * 1040 / 2340 = 0.4, which gives 432 x 936. If the desktop is
// unknown the size stays as it is.
static glm::ivec2 FitToDesk(glm::ivec2 size) {
    SDL_Rect desk;
    if (SDL_GetDisplayUsableBounds(0, &desk) != 0 || desk.w <= 0 || desk.h <= 0) return size;
    const float share = std::min(
        {1.0f, DeskShare * float(desk.w) / float(size.x), DeskShare * float(desk.h) / float(size.y)});
    return glm::ivec2(glm::vec2(size) * share);
}

// Never shut down again, as some drivers don't survive being unloaded and reloaded.
static void StartVideo() {
    if (SDL_WasInit(SDL_INIT_VIDEO)) return;
    const auto check = [](int result) {
        if (result != 0) throw std::runtime_error(std::string("Cannot open a display: ") + SDL_GetError());
    };
    check(SDL_InitSubSystem(SDL_INIT_VIDEO));
    // SDL reads these attributes when it creates a window and its context, so they have to be set
    // before.
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    SDL_GL_SetAttribute(SDL_GL_DOUBLEBUFFER, 1);
    check(SDL_GL_LoadLibrary(nullptr));
}

void Window::Open(const Settings& settings) {
    Close();
    // SDL picks its driver when video starts, so the hint has no effect once that has happened.
    if (settings.isOffscreen) SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
    StartVideo();
    // Asks SDL instead of the settings, because the environment can select this driver, too.
    _isOffscreen = std::string_view(SDL_GetCurrentVideoDriver()) == "offscreen";
    if (_isOffscreen && !settings.isOffscreen)
        Log::Warning("[Window] There is no display, so the game runs without a window");

    const glm::ivec2 size = _isOffscreen ? settings.size : FitToDesk(settings.size);
    _window =
        SDL_CreateWindow(Device::Get().GameName().c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED,
                         size.x, size.y, SDL_WINDOW_OPENGL | SDL_WINDOW_ALLOW_HIGHDPI | SDL_WINDOW_RESIZABLE);
    if (_window) _context = SDL_GL_CreateContext(_window);
    // Covers a failed window as well, since Close() has reset the context to null.
    if (!_context) {
        // Copied before Close(), whose SDL calls could replace the message.
        const std::string reason = SDL_GetError();
        Close();
        throw std::runtime_error("OpenGL ES 3 is not available: " + reason);
    }
    SDL_GL_SetSwapInterval(1);
    isOpen = true;
    Log::Message("[Window] {}, {} x {}", reinterpret_cast<const char*>(glGetString(GL_RENDERER)), Size().x,
                 Size().y);
    // Gives the device its screen size before the first frame.
    FollowSize();
}

// Works in any state, also after a half-finished Open(), and can be repeated because the pointers
// are reset. The context goes before its window.
void Window::Close() {
    isOpen = false;
    if (_context) SDL_GL_DeleteContext(_context);
    if (_window) SDL_DestroyWindow(_window);
    _context = nullptr;
    _window = nullptr;
}

void Window::BringToFront() {
    // Restoring a maximised window would shrink it.
    if (SDL_GetWindowFlags(_window) & SDL_WINDOW_MINIMIZED) SDL_RestoreWindow(_window);
    SDL_RaiseWindow(_window);
}

glm::ivec2 Window::Size() const {
    glm::ivec2 size{1};
    // On high-density displays this is larger than the window's size in SDL's own units.
    if (_window) SDL_GL_GetDrawableSize(_window, &size.x, &size.y);
    return size;
}

void Window::FollowSize() {
    const glm::ivec2 size = Size();
    if (size.x < 1 || size.y < 1) return;  // minimised, on some systems
    if (glm::vec2(size) != Device::Get().ScreenSize()) Device::Get().SetScreen(size);
}

void Window::Present() {
    if (!_isOffscreen) SDL_GL_SwapWindow(_window);
    FollowSize();
}
