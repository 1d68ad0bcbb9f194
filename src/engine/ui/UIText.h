#pragma once

#include "engine/draw/TextShape.h"
#include "engine/ui/UIGraphic.h"

#include <string>

// Text on a canvas, vertically centred in its rectangle. It shrinks to fit.
class UIText final : public UIGraphic {
public:
    struct Settings {
        std::string text;
        float size = 42;  // of the letters, in canvas units
        Color tint = White;
        TextAlign align = TextAlign::Centre;
        bool wraps = false;
        float smallestSize = 20;  // lower limit for shrinking
        // The largest size in a list; 0: unlimited. Text that is too wide wraps, and text that is too high is
        // cut off with an ellipsis instead of shrinking; both can be switched off.
        glm::vec2 maxSize{0};
        bool wrapWhenWidthClamped = true, ellipsisWhenHeightClamped = true;
        TextOutline outline;
        TextShadow shadow;
    };
    explicit UIText(Settings settings);

    const std::string& Text() const { return _settings.text; }
    void SetText(std::string text);
    float Size() const { return _settings.size; }
    // The size at full font size, in one line if `maxSize` allows it.
    glm::vec2 WantedSize() const override;

    // The visible letters as currently fitted into the rectangle, in canvas units from the pivot.
    struct Letter {
        int number;  // index for SetLetterPose()
        glm::vec2 middle;
        float width;
    };
    std::vector<Letter> Letters() const;
    // The font size after shrinking, to which the offsets of letter poses are relative.
    float FittedSize() const;
    // For text effects. Poses are kept when the text changes, so effects have to update them then.
    void SetLetterPose(int letter, const LetterPose& pose);
    void ResetLetterPoses() { _letterPoses.clear(); }

    void Draw(DrawList& list, const UIRect& rect, const Paint& paint) const override;
    void CopyLook(SceneObject& copy) const override;

private:
    void ForgetFit() { _fittedRoom = _wantedSize = glm::vec2(-1); }
    void Fit(glm::vec2 room) const;
    void FitWithDots(glm::vec2 room) const;
    void EvenOutLines() const;
    // The origin of the text, relative to the pivot.
    glm::vec2 Begin(const UIRect& rect) const;

    Settings _settings;
    std::vector<LetterPose> _letterPoses;
    // Cached until the available room or the text changes.
    mutable TextShape _shape;
    mutable float _fittedSize = 0;
    mutable glm::vec2 _fittedRoom{-1.0f};
    mutable glm::vec2 _wantedSize{-1.0f};
};
