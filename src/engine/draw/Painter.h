#pragma once

#include "engine/core/Event.h"
#include "engine/draw/DrawDevice.h"
#include "engine/draw/DrawList.h"
#include "engine/draw/Pixels.h"

#include <cstdint>
#include <filesystem>
#include <memory>
#include <vector>

class Camera;

// Draws a frame: subtree pictures that have changed, then the world as the main camera sees it, then the UI.
class Painter {
public:
    static Painter& Get();

    // No-op without a window.
    void DrawFrame();
    // Draws a frame and returns its pixels. Throws without a window.
    Pixels TakePicture();
    // Draws a frame with all art at its exact size and writes it as PNG.
    void SavePicture(const std::filesystem::path& file);
    // Draw calls of the last frame.
    int DrawCalls() const { return _device ? _device->DrawCalls() : 0; }

    // Raised after the world is drawn, to draw over it. The list is in pixels from the lower left corner.
    Event<DrawList&> OnDrawScreen;

    // For renderers.
    void Enter(Renderer& renderer);
    void Leave(Renderer& renderer);
    void Enter(SubtreePicture& picture);
    void Leave(SubtreePicture& picture);

private:
    struct Place {
        std::uint64_t order;  // sorting layer and order
        float depth;
        std::uint32_t number;
        const Renderer* renderer;

        bool operator<(const Place& other) const;
    };

    void LookAtRenderers();
    void Look(Renderer& renderer) const;
    SubtreePicture* PictureOf(const Renderer& renderer) const;
    void DrawPictures(float pixelsPerUnit);
    void DrawPicture(SubtreePicture& picture, float pixelsPerUnit);
    void DrawSorted(DrawList& list);
    void AddPlace(const Renderer& renderer);

    std::vector<Renderer*> _renderers;
    std::vector<SubtreePicture*> _pictures;
    unsigned _pictureChanges = 0;  // counts pictures that entered or left
    std::vector<Place> _places;
    DrawList _list;
    std::unique_ptr<DrawDevice> _device;
};
