#pragma once

#include <memory>
#include <string>

#include <glm/vec2.hpp>

struct SDL_Window;

// The window that the game is drawn in. Without a screen (SDL_VIDEODRIVER=offscreen) it is a picture of the
// same size in memory.
class Window {
public:
    static Window& Get();

    struct Settings {
        glm::ivec2 size{1080, 2340};  // in pixels; a window that doesn't fit on the desk is shown smaller
        bool isOffscreen = false;
    };
    void Open(const Settings& settings);
    void Close();

    // Whether there is anything to draw on.
    static bool IsOpen();
    // In pixels.
    glm::ivec2 Size() const;
    // Shows what has been drawn, in step with the screen.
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
