#pragma once

#include "engine/scene/Component.h"

#include <glm/vec2.hpp>

// A rectangle on a canvas, placed within its parent's. Lengths are in canvas units; y points up. The object's
// position is the pivot, around which its scale and rotation apply.
//
// Layout precedes drawing in every frame; Canvas::LayOutAll() runs it earlier.
class UIRect : public Component {
public:
    struct Settings {
        // The span of this rectangle within its parent's, from 0 to 1.
        glm::vec2 anchorMin{0.5f}, anchorMax{0.5f};
        glm::vec2 pivot{0.5f};     // from 0 to 1 within this rectangle
        glm::vec2 position{0.0f};  // offset of the pivot from its place between the anchors
        glm::vec2 size{0.0f};      // added to the span between the anchors

        // Fills the parent's rectangle except for a margin.
        static Settings Filling(float margin = 0) {
            return {.anchorMin{0.0f}, .anchorMax{1.0f}, .size{-2 * margin}};
        }
    };
    explicit UIRect(Settings settings) : _settings(settings) {}

    const Settings& GetSettings() const { return _settings; }
    glm::vec2 Position() const { return _settings.position; }
    void SetPosition(glm::vec2 position);
    void SetSize(glm::vec2 size) { _settings.size = size; }
    void SetAnchors(glm::vec2 min, glm::vec2 max);
    void SetPivot(glm::vec2 pivot) { _settings.pivot = pivot; }

    // As of the last layout.
    glm::vec2 Size() const { return _size; }
    // The centre, in the object's local space.
    glm::vec2 Middle() const { return (0.5f - _settings.pivot) * _size; }
    // A point of the rectangle in screen pixels; 0, 0 is its lower left corner, 1, 1 the upper right.
    glm::vec2 ScreenPoint(glm::vec2 part) const;
    bool Contains(glm::vec2 screenPosition) const;

    void OnEnable() override;
    void CopyLook(SceneObject& copy) const override;

    // The area that a rectangle offers to its children, in the object's local space.
    struct Room {
        glm::vec2 begin, size;
    };
    Room GetRoom() const { return {-_settings.pivot * _size, _size}; }
    virtual void LayOut(const Room& above);
    // The room for the child with this index. Lists give each child its own.
    virtual Room RoomFor(int /*child*/) const { return GetRoom(); }
    // The size it takes in a list: its own, or where that is 0, the size of its graphic.
    virtual glm::vec2 WantedSize() const;
    // Whether its children are clipped to it.
    virtual bool Clips() const { return false; }

protected:
    void Place(glm::vec2 position, glm::vec2 size);

    Settings _settings;

private:
    glm::vec2 _size{0.0f};
    glm::vec2 _placed{0.0f};  // the object's position after the last layout
    bool _isPlaced = false;
};

// The part of the screen without notches and rounded corners. Disabled sides extend to the screen's edge.
class SafeArea final : public UIRect {
public:
    struct Settings {
        bool left = true, right = true, bottom = true, top = true;
    };
    explicit SafeArea(Settings clear) : UIRect(UIRect::Settings::Filling()), _clear(clear) {}
    void LayOut(const Room& above) override;

private:
    Settings _clear;
};
