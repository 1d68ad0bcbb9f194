#pragma once

#include "engine/ui/UIGraphic.h"

// A ring without a picture, open at one side, that fills from there. Lengths are in canvas units.
class ProgressRing final : public UIGraphic {
public:
    struct Settings {
        float progress = 0.7f;
        float radius = 0.42f;  // a part of the rectangle's smaller side, halved; up to the middle of the ring
        float thickness = 14;  // of the fill
        float outlineWidth = 0;  // of the track around it
        float gap = 50;          // degrees
        float gapAt = -90;       // its middle: 0 is to the right, 90 upwards
        bool isClockwise = true;
        Color track{0.12f, 0.16f, 0.26f, 1};
        Color fillBegin{0.35f, 0.95f, 1, 1}, fillEnd{0.12f, 0.45f, 0.95f, 1};
        bool catchesTouches = true;
    };
    explicit ProgressRing(Settings settings)
        : UIGraphic(White, settings.catchesTouches), _settings(settings) {}

    const Settings& GetSettings() const { return _settings; }
    void SetSettings(const Settings& settings) { _settings = settings; }
    float Progress() const { return _settings.progress; }
    void SetProgress(float progress) { _settings.progress = progress; }

    void Draw(DrawList& list, const UIRect& rect, const Paint& paint) const override;
    void CopyLook(SceneObject& copy) const override;

private:
    Settings _settings;
};
