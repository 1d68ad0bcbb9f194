#pragma once

#include "engine/draw/Sprite.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"

#include <vector>

class SpriteRenderer;

// Plays pictures to and fro on the sprite beside it. It begins anywhere, so that neighbours don't move as
// one.
class SpriteSequence final : public Component {
public:
    struct Settings {
        std::vector<Sprite> frames;
        std::vector<Sprite> jumpFrames;  // once, from the jump on; the last one stays
        float framesPerSecond = 12;
    };
    explicit SpriteSequence(Settings settings) : _settings(std::move(settings)) {}

    void PlayJump(float seconds);

    void OnEnable() override;
    void OnUpdate() override;

private:
    const Sprite& CurrentFrame() const;

    Settings _settings;
    Ref<SpriteRenderer> _sprite;
    int _cycle = 1;     // frames to and fro
    double _phase = 0;  // in frames
    double _jumpedAt = 0, _jumpSeconds = 0;
};
