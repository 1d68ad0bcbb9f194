#pragma once

#include "engine/core/Event.h"
#include "engine/ui/ITouchTarget.h"
#include "engine/ui/UIGraphic.h"

// A progress bar drawn without sprites: a fill on a track with rounded ends, each with an optional orb that
// is thicker than the bar and fills with it. Lengths are in canvas units.
class HorizontalCapsuleProgressGraphic final : public UIGraphic, public ITouchTarget {
public:
    struct Settings {
        float progress = 0.7f;
        bool fillsFromRight = false;
        float thickness = 14;             // of the fill
        float outlineWidth = 0;           // of the track around it
        float leftOrb = 0, rightOrb = 0;  // radius of the fill there; 0: no orb
        Color track{0.12f, 0.16f, 0.26f, 1};
        Color fillLeft{0.35f, 0.95f, 1, 1}, fillRight{0.12f, 0.45f, 0.95f, 1};
        bool catchesTouches = true;
    };
    explicit HorizontalCapsuleProgressGraphic(Settings settings)
        : UIGraphic(White, settings.catchesTouches), _settings(settings) {}

    Event<> OnClicked;

    const Settings& GetSettings() const { return _settings; }
    void SetSettings(const Settings& settings) { _settings = settings; }
    float Progress() const { return _settings.progress; }
    void SetProgress(float progress) { _settings.progress = progress; }
    void SetFillColor(Color color) { _settings.fillLeft = _settings.fillRight = color; }

    void OnClick() override { OnClicked(); }
    void Draw(DrawList& list, const UIRect& rect, const Paint& paint) const override;
    void CopyLook(SceneObject& copy) const override;

private:
    Settings _settings;
};
