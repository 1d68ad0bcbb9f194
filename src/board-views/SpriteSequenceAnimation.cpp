#include "board-views/SpriteSequenceAnimation.h"

#include "engine/core/Clock.h"
#include "engine/core/Random.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/scene/SceneObject.h"

#include <algorithm>

void SpriteSequenceAnimation::OnEnable() {
    _sprite = Object().Find<SpriteRenderer>();
    _cycle = std::max(2 * int(_settings.frames.size()) - 2, 1);
    _phase = Random::Get().Float(0, float(_cycle));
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
        return frames[std::min(std::size_t(frame), frames.size() - 1)];
    }
    const int frame = int(std::int64_t(now * _settings.framesPerSecond + _phase) % _cycle);
    return _settings.frames.at(std::size_t(std::min(frame, _cycle - frame)));
}
