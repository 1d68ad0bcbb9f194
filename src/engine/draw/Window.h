#pragma once

#include <memory>
#include <string>

#include <glm/vec2.hpp>

struct SDL_Window;

// The game's window. With SDL_VIDEODRIVER=offscreen it renders to memory at the same size.
class Window {
public:
    static Window& Get();

    struct Settings {
        glm::ivec2 size{1080, 2340};  // in pixels; scaled down to fit the desktop
        bool isOffscreen = false;
    };
    void Open(const Settings& settings);
    void Close();
    // Some desktops only mark the window as calling for attention.
    void BringToFront();

    // Whether there is a GL context to draw with.
    static bool IsOpen();
    // In pixels.
    glm::ivec2 Size() const;
    // Swaps the buffers with vertical sync, then updates Device::ScreenSize().
    void Present();

    Window() = default;
    Window(const Window&) = delete;
    Window& operator=(const Window&) = delete;
    ~Window() { Close(); }

private:
    void FollowSize();

    SDL_Window* _window = nullptr;
    void* _context = nullptr;
    bool _isOffscreen = false;
};
