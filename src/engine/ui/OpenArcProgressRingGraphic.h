#pragma once

#include "engine/ui/UIGraphic.h"

// A progress ring drawn without a sprite, which fills from a gap. Lengths are in canvas units.
class OpenArcProgressRingGraphic final : public UIGraphic {
public:
    struct Settings {
        float progress = 0.7f;
        float radius = 0.42f;    // of the ring's centre line, relative to half the rectangle's smaller side
        float thickness = 14;    // of the fill
        float outlineWidth = 0;  // how far the track extends beyond the fill on each side
        float gap = 50;          // degrees
        float gapAt = -90;       // centre of the gap: 0 is right, 90 is up
        bool isClockwise = true;
        Color track{0.12f, 0.16f, 0.26f, 1};
        Color fillBegin{0.35f, 0.95f, 1, 1}, fillEnd{0.12f, 0.45f, 0.95f, 1};
        bool catchesTouches = true;
    };
    explicit OpenArcProgressRingGraphic(Settings settings)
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
