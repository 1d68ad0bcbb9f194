#pragma once

#include "engine/draw/Renderer.h"
#include "engine/scene/Ref.h"

#include <memory>

#include <glm/vec2.hpp>

class RenderTexture;

// Renders the subtree of its object into a texture and draws that in its place. Tint and opacity then apply
// to the whole, and Blend::Inside can mask parts. The texture is cached until a renderer in it changes,
// moves, enters or leaves.
//
// Within the subtree, sorting works as in the world; the picture has a layer and order of its own. On a
// canvas it can show another part of the world, see Settings::root.
class SubtreePicture final : public Renderer {
public:
    struct Settings {
        Ref<SceneObject> root;    // draws this subtree instead of its own
        float pixelsPerUnit = 0;  // also for nested pictures; 0: the camera's
        Color tint = White;
        SortingLayer layer = SortingLayer::Default;
        int order = 0;
    };
    explicit SubtreePicture(Settings settings);
    ~SubtreePicture() override;

    void OnEnable() override;
    void OnDisable() override;
    void Draw(DrawList& list) const override;
    void CopyLook(SceneObject& copy) const override;

private:
    friend class Painter;

    const SceneObject& Root() const { return _root ? *_root : Object(); }

    Ref<SceneObject> _root;
    float _ownPixelsPerUnit;
    std::unique_ptr<RenderTexture> _texture;
    glm::vec2 _lowerLeft{0}, _upperRight{0};  // of the texture, in the root's local space
    float _pixelsPerUnit = 0;
    std::uint64_t _contents = 0;  // hash of what the texture shows
    std::uint64_t _wanted = 0;    // hash of what it should show
    bool _isStale = true;
    bool _hasSubstitutes = false;  // for art of sizes that weren't drawn yet
};
