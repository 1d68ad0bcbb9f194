#pragma once

#include "engine/draw/Renderer.h"
#include "engine/draw/TextShape.h"
#include "engine/draw/TextStyle.h"

#include <string>
#include <vector>

// Text in the world, centred on its object's position in height.
class WorldText final : public Renderer {
public:
    struct Settings {
        std::string text;
        float size = 0.46f;  // of the letters, in world units
        Color tint = White;
        TextAlign align = TextAlign::Centre;
        TextOutline outline;
        TextShadow shadow;
        SortingLayer layer = SortingLayer::Default;
        int order = 0;
    };
    explicit WorldText(Settings settings);

    const std::string& Text() const { return _text; }
    void SetText(std::string text);
    float Size() const { return _size; }
    void SetSize(float size);
    // In world units.
    float Width() const { return _shape.Size().x * _size; }
    int LetterCount() const { return _shape.LetterCount(); }

    // Letters are counted without regard to bytes; a pose beyond the end waits for a longer text.
    void SetLetterPose(int letter, const LetterPose& pose);
    void ResetLetterPoses();

    void Draw(DrawList& list) const override;
    void CopyLook(SceneObject& copy) const override;

private:
    std::string _text;
    float _size;
    TextAlign _align;
    TextOutline _outline;
    TextShadow _shadow;
    TextShape _shape;
    std::vector<LetterPose> _letterPoses;
};
