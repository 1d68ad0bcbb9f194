#pragma once

#include "engine/draw/Sprite.h"
#include "engine/ui/UIGraphic.h"

#include <memory>
#include <string>
#include <vector>

class Texture;

// Plays a short clip in a loop while it is enabled: an animated GIF or WebP below assets/. It has no sound,
// and skips frames when it is late.
class TutorialVideoIllustration final : public UIGraphic {
public:
    struct Settings {
        std::string clip;
        Sprite firstFrame;  // shown while the clip doesn't play, or if it can't be read
    };
    explicit TutorialVideoIllustration(Settings settings);
    ~TutorialVideoIllustration() override;

    void OnCreate() override;
    void OnEnable() override { _time = 0; }
    void OnUpdate() override;
    void Draw(DrawList& list, const UIRect& rect, const Paint& paint) const override;

private:
    struct Frame {
        std::unique_ptr<Texture> picture;
        double endsAt;  // in seconds
    };

    Settings _settings;
    std::vector<Frame> _frames;
    double _time = 0;
};
