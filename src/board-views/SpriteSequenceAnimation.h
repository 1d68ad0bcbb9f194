#pragma once

#include "engine/draw/Sprite.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"

#include <vector>

class SpriteRenderer;

// Plays frames on the object's SpriteRenderer, without end.
class SpriteSequenceAnimation final : public Component {
public:
    struct Settings {
        std::vector<Sprite> frames;
        std::vector<Sprite> jumpFrames;  // played once by PlayJump; the last one stays
        float framesPerSecond = 12;
        bool pingPong = true;        // back and forth, instead of beginning anew
        bool randomizePhase = true;  // starts at a random frame, so that neighbours aren't in sync
    };
    explicit SpriteSequenceAnimation(Settings settings) : _settings(std::move(settings)) {}

    void PlayJump(float seconds);

    void OnEnable() override;
    void OnUpdate() override;

private:
    const Sprite& CurrentFrame() const;

    Settings _settings;
    Ref<SpriteRenderer> _sprite;
    int _cycle = 1;     // in frames, with the way back
    double _phase = 0;  // in frames
    double _jumpedAt = 0, _jumpSeconds = 0;
};
