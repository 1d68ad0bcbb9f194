#pragma once

#include "engine/draw/Sprite.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"

#include <vector>

class SpriteRenderer;

// Plays frames back and forth on the object's SpriteRenderer. Starts at a random frame, so that neighbours
// aren't in sync.
class SpriteSequenceAnimation final : public Component {
public:
    struct Settings {
        std::vector<Sprite> frames;
        std::vector<Sprite> jumpFrames;  // played once by PlayJump; the last one stays
        float framesPerSecond = 12;
    };
    explicit SpriteSequenceAnimation(Settings settings) : _settings(std::move(settings)) {}

    void PlayJump(float seconds);

    void OnEnable() override;
    void OnUpdate() override;

private:
    const Sprite& CurrentFrame() const;

    Settings _settings;
    Ref<SpriteRenderer> _sprite;
    int _cycle = 1;     // length of a full cycle back and forth
    double _phase = 0;  // in frames
    double _jumpedAt = 0, _jumpSeconds = 0;
};
