#pragma once

#include "engine/draw/Renderer.h"
#include "engine/scene/Ref.h"

#include <memory>

#include <glm/vec2.hpp>

class RenderTexture;

// Draws all renderers below its object into a texture of its own, and shows that one picture in their place:
// with one tint and one opacity for the whole, and with Blend::Inside for what has to end at the edge of what
// is already there. The picture is drawn again when one of its renderers changes, moves, comes or goes.
//
// Sorting within the subtree is the same as in the world; the picture as a whole has its own layer and order.
// On a canvas it can show a part of the world that lies elsewhere.
class SubtreePicture final : public Renderer {
public:
    struct Settings {
        Ref<SceneObject> root;    // of another subtree
        float pixelsPerUnit = 0;  // for it and all pictures in it; 0: as many as the camera has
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
    glm::vec2 _lowerLeft{0}, _upperRight{0};  // of the picture, in the root's own space
    float _pixelsPerUnit = 0;
    std::uint64_t _contents = 0;  // a hash of what was drawn
    std::uint64_t _wanted = 0;    // of what is there now
    bool _isStale = true;
    bool _hasLentArt = false;  // some of it in another size than its own
};
