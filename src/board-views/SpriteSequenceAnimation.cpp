/*
 * Picks the frame from the clock at each update, so a slow update skips frames but doesn't slow
 * the animation. OnEnable looks up the sprite and works out the cycle; without a sprite or frames
 * it switches the component off, because OnUpdate relies on both.
 */
#include "board-views/SpriteSequenceAnimation.h"

#include "engine/core/Clock.h"
#include "engine/core/Random.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/scene/SceneObject.h"

#include <algorithm>

void SpriteSequenceAnimation::OnEnable() {
    _sprite = Object().Find<SpriteRenderer>();
    const int count = int(_settings.frames.size());
    if (!_sprite || count == 0) return SetEnabled(false);
    // The ends aren't repeated: 4 frames give a cycle of 6, played as 0 1 2 3 2 1.
    _cycle = _settings.pingPong && count > 1 ? 2 * count - 2 : count;
    _phase = _settings.randomizePhase ? Random::Get().Float(0, float(_cycle)) : 0;
    _jumpSeconds = 0;
}

void SpriteSequenceAnimation::PlayJump(float seconds) {
    if (_settings.jumpFrames.empty()) return;
    _jumpedAt = Clock::Get().Time();
    _jumpSeconds = seconds;
}

void SpriteSequenceAnimation::OnUpdate() {
    if (const Sprite& frame = CurrentFrame(); frame != _sprite->GetSprite()) _sprite->SetSprite(frame);
}

const Sprite& SpriteSequenceAnimation::CurrentFrame() const {
    const double now = Clock::Get().Time();
    if (_jumpSeconds > 0) {
        const auto& frames = _settings.jumpFrames;
        const double frame = (now - _jumpedAt) / _jumpSeconds * double(frames.size());
        // Past the end of the jump the index is held at the last frame.
        return frames[std::min(std::size_t(frame), frames.size() - 1)];
    }
    const auto frame = std::size_t(std::int64_t(now * _settings.framesPerSecond + _phase) % _cycle);
    // In that cycle of 6, step 4 maps back to frame 2 and step 5 to frame 1.
    return _settings.frames[frame < _settings.frames.size() ? frame : std::size_t(_cycle) - frame];
}
