#pragma once

#include "engine/scene/Component.h"

#include <glm/vec2.hpp>

// A rectangle on a canvas, placed in the rectangle of the object above. Lengths are in canvas units, of which
// the screen is 1080 wide; y goes up. The object's position is the pivot, and the object's scale and rotation
// turn the rectangle around it. The layout of a frame comes before its drawing; Canvas::LayOutAll() brings it
// forward.
class UIRect : public Component {
public:
    struct Settings {
        // Parts of the rectangle above, between which this one is spanned.
        glm::vec2 anchorMin{0.5f}, anchorMax{0.5f};
        glm::vec2 pivot{0.5f};     // a part of this rectangle
        glm::vec2 position{0.0f};  // of the pivot, from its place between the anchors
        glm::vec2 size{0.0f};      // in addition to what lies between the anchors

        // As large as the rectangle above, less a margin.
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

    // As laid out last.
    glm::vec2 Size() const { return _size; }
    // The middle, in the object's own space.
    glm::vec2 Middle() const { return (0.5f - _settings.pivot) * _size; }
    // A point of the rectangle in pixels of the screen; 0, 0 is its lower left corner, 1, 1 the upper right.
    glm::vec2 ScreenPoint(glm::vec2 part) const;
    bool Contains(glm::vec2 screenPosition) const;

    void OnEnable() override;
    void CopyLook(SceneObject& copy) const override;

    // What the layout gives to those below: where the rectangle begins in the object's own space, and its
    // size.
    struct Room {
        glm::vec2 begin, size;
    };
    Room GetRoom() const { return {-_settings.pivot * _size, _size}; }
    virtual void LayOut(const Room& above);
    // Where a child, counted among all, is placed. Lists give each a room of its own.
    virtual Room RoomFor(int /*child*/) const { return GetRoom(); }
    // What it takes in a list: its own size; where that is 0, the size of its picture or text.
    virtual glm::vec2 WantedSize() const;
    // Whether what lies below it ends at its edges.
    virtual bool Clips() const { return false; }

protected:
    void Place(glm::vec2 position, glm::vec2 size);

    Settings _settings;

private:
    glm::vec2 _size{0.0f};
    glm::vec2 _placed{0.0f};  // the object's position as the layout left it
    bool _isPlaced = false;
};

// A rectangle that no notch and no rounded corner covers. The sides that it doesn't keep clear reach to the
// edge of the screen.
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
