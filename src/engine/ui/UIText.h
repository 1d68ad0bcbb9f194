#pragma once

#include "engine/draw/TextShape.h"
#include "engine/ui/UIGraphic.h"

#include <string>

// Text on a canvas, in the middle of its rectangle's height. It shrinks where it would not fit.
class UIText final : public UIGraphic {
public:
    struct Settings {
        std::string text;
        float size = 42;  // of the letters, in canvas units
        Color tint = White;
        TextAlign align = TextAlign::Centre;
        bool wraps = false;
        float smallestSize = 20;  // it doesn't shrink below
        // How large it gets in a list; 0: as large as it wants. What is wider wraps, what is higher ends in
        // dots, and nothing shrinks.
        glm::vec2 mostSize{0};
        TextOutline outline;
        TextShadow shadow;
    };
    explicit UIText(Settings settings);

    const std::string& Text() const { return _settings.text; }
    void SetText(std::string text);
    float Size() const { return _settings.size; }
    // Of the letters at full size, in one line where there is room for it.
    glm::vec2 WantedSize() const override;

    // Where the letters stand as the text fits its rectangle now, blanks left out. In canvas units from the
    // pivot.
    struct Letter {
        int number;  // its pose's
        glm::vec2 middle;
        float width;
    };
    std::vector<Letter> Letters() const;
    // The size in which it fits: what the offsets of letter poses are parts of.
    float FittedSize() const;
    // For effects that bend the text; to be set anew in each frame in which the text may have changed.
    void SetLetterPose(int letter, const LetterPose& pose);
    void ResetLetterPoses() { _letterPoses.clear(); }

    void Draw(DrawList& list, const UIRect& rect, const Paint& paint) const override;
    void CopyLook(SceneObject& copy) const override;

private:
    void ForgetFit() { _fittedRoom = _wantedSize = glm::vec2(-1); }
    void Fit(glm::vec2 room) const;
    void FitWithDots(glm::vec2 room) const;
    void EvenOutLines() const;
    // From the pivot to where the text is drawn from.
    glm::vec2 Begin(const UIRect& rect) const;

    Settings _settings;
    std::vector<LetterPose> _letterPoses;
    // Made for a room, and kept until that or the text changes.
    mutable TextShape _shape;
    mutable float _fittedSize = 0;
    mutable glm::vec2 _fittedRoom{-1.0f};
    mutable glm::vec2 _wantedSize{-1.0f};
};
