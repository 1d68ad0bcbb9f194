#include "engine/core/Tween.h"

#include "engine/core/Random.h"

#include <glm/geometric.hpp>

#include <algorithm>
#include <numbers>

TweenWait::TweenWait(std::shared_ptr<Motion> motion, CancellationToken token)
    : Wait(std::move(token)), _motion(std::move(motion)) {}

void TweenWait::await_resume() {
    try {
        Wait::await_resume();
    } catch (const Cancelled&) {
        if (_motion) _motion->Kill();
        throw;
    }
}

Tween Tween::Call(float seconds, std::function<void()> function) {
    return Sequence::Create().AppendPause(seconds).AppendCall(std::move(function));
}

Tween Tween::SetEase(Ease ease) const {
    if (_motion) _motion->ease = std::move(ease);
    return *this;
}

Tween Tween::SetDelay(float seconds) const {
    if (_motion) _motion->delay = std::max(seconds, 0.0f);
    return *this;
}

Tween Tween::SetLoops(int count, Loop kind) const {
    if (!_motion) return *this;
    _motion->loops = count;
    _motion->swings = kind == Loop::Swing;
    return *this;
}

Tween Tween::Unscaled(bool isUnscaled) const {
    if (_motion) _motion->isUnscaled = isUnscaled;
    return *this;
}

Tween Tween::LinkTo(Life life, std::string_view owner) const {
    if (!_motion) return *this;
    if (!_motion->target) _motion->target = life.lock().get();
    _motion->life = std::move(life);
    _motion->isLinked = true;
    _motion->owner = owner;
    return *this;
}

Tween Tween::SetTarget(const void* target) const {
    if (_motion) _motion->target = target;
    return *this;
}

Tween Tween::OnStart(std::function<void()> function) const {
    if (_motion) _motion->onStart = std::move(function);
    return *this;
}

Tween Tween::OnUpdate(std::function<void()> function) const {
    if (_motion) _motion->onUpdate = std::move(function);
    return *this;
}

Tween Tween::OnStepComplete(std::function<void()> function) const {
    if (_motion) _motion->onStepComplete = std::move(function);
    return *this;
}

Tween Tween::OnComplete(std::function<void()> function) const {
    if (_motion) _motion->onComplete = std::move(function);
    return *this;
}

Tween Tween::OnKill(std::function<void()> function) const {
    if (_motion) _motion->onKill = std::move(function);
    return *this;
}

void Tween::Kill() const {
    if (_motion) _motion->Kill();
}

void Tween::Complete() const {
    if (_motion) _motion->Complete();
}

void Tween::Pause() const {
    if (_motion) _motion->isPaused = true;
}

void Tween::Resume() const {
    if (_motion) _motion->isPaused = false;
}

void Tween::Goto(float seconds) const {
    if (_motion) Motions::Get().Goto(*_motion, seconds);
}

void Tween::KillAll(const void* target) {
    Motions::Get().KillAll(target);
}

Sequence Sequence::Create() {
    auto motion = std::make_shared<SequenceMotion>();
    Motions::Get().Add(motion);
    return Sequence(std::move(motion));
}

Sequence Sequence::Insert(float at, const Tween& tween) const {
    if (_motion && tween._motion) Parts()->Insert(at, tween._motion);
    return *this;
}

Sequence Sequence::InsertCall(float at, std::function<void()> function) const {
    if (_motion) Parts()->InsertCall(at, std::move(function));
    return *this;
}

Sequence Sequence::Append(const Tween& tween) const {
    return _motion ? Insert(_motion->duration, tween) : *this;
}

Sequence Sequence::AppendCall(std::function<void()> function) const {
    return _motion ? InsertCall(_motion->duration, std::move(function)) : *this;
}

Sequence Sequence::AppendPause(float seconds) const {
    if (_motion) Parts()->AppendPause(seconds);
    return *this;
}

Sequence Sequence::Join(const Tween& tween) const {
    return _motion ? Insert(Parts()->LastStart(), tween) : *this;
}

namespace TweenCourses {

// At least out and back, however short it is.
static int CountSwings(float seconds, int vibrato) {
    return std::max(2, int(float(vibrato) * seconds));
}

// Later swings take longer, as those of a spring that comes to rest.
static float SwingEnd(int index, int count) {
    const auto passed = float((index + 1) * (index + 2)), all = float(count * (count + 1));
    return index == count - 1 ? 1 : passed / all;
}

std::vector<Swing> PlanPunch(float seconds, int vibrato, float elasticity) {
    const int count = CountSwings(seconds, vibrato);
    std::vector<Swing> swings;
    for (int i = 0; i < count; ++i) {
        const float strength = i == count - 1 ? 0 : 1 - float(i) / float(count);
        swings.push_back({SwingEnd(i, count), glm::vec4(i % 2 == 0 ? strength : -strength * elasticity)});
    }
    return swings;
}

std::vector<Swing> PlanShake(float seconds, int vibrato, float randomness, bool fadesOut) {
    const int count = CountSwings(seconds, vibrato);
    const auto stray = [randomness] {
        return Random::Get().Float(-randomness, randomness) * std::numbers::pi_v<float> / 180;
    };
    std::vector<Swing> swings;
    float angle = Random::Get().Float(0, 2 * std::numbers::pi_v<float>);
    float side = 1;
    for (int i = 0; i < count; ++i) {
        const float strength = i == count - 1 ? 0 : fadesOut ? 1 - float(i) / float(count) : 1;
        // Across the plane the direction turns round and strays; along a single axis the reach does.
        const float reach = side * (0.5f + 0.5f * std::abs(std::cos(stray())));
        const float end = fadesOut ? SwingEnd(i, count) : float(i + 1) / float(count);
        swings.push_back({end, strength * glm::vec4(std::cos(angle), std::sin(angle), reach, reach)});
        angle += std::numbers::pi_v<float> + stray();
        side = -side;
    }
    return swings;
}

glm::vec4 FactorAt(const std::vector<Swing>& swings, const Ease& ease, float share) {
    glm::vec4 from(0);
    float begin = 0;
    for (const Swing& swing : swings) {
        if (share < swing.end)
            return from + (swing.factor - from) * ease((share - begin) / (swing.end - begin));
        from = swing.factor;
        begin = swing.end;
    }
    return glm::vec4(0);
}

constexpr std::size_t SamplesPerSegment = 10;

Line::Line(std::vector<glm::vec3> points) : _points(std::move(points)) {
    if (_points.size() < 2) return;
    float walked = 0;
    glm::vec3 last = _points.front();
    _lengths.push_back(0);
    for (std::size_t segment = 0; segment + 1 < _points.size(); ++segment)
        for (std::size_t sample = 1; sample <= SamplesPerSegment; ++sample) {
            const glm::vec3 next = On(segment, float(sample) / SamplesPerSegment);
            walked += glm::distance(last, next);
            _lengths.push_back(walked);
            last = next;
        }
}

glm::vec3 Line::On(std::size_t segment, float share) const {
    const std::size_t last = _points.size() - 1;
    const glm::vec3 b = _points[segment], c = _points[segment + 1];
    // Beyond its ends the line goes on as it arrived there.
    const glm::vec3 a = segment > 0 ? _points[segment - 1] : b + b - c;
    const glm::vec3 d = segment + 1 < last ? _points[segment + 2] : c + c - b;
    return 0.5f * (2.0f * b + (c - a) * share + (2.0f * a - 5.0f * b + 4.0f * c - d) * share * share +
                   (3.0f * b - a - 3.0f * c + d) * share * share * share);
}

glm::vec3 Line::At(float share) const {
    if (_lengths.empty() || share <= 0) return _points.front();
    if (share >= 1) return _points.back();
    const float walked = share * _lengths.back();
    const auto next = std::upper_bound(_lengths.begin() + 1, _lengths.end() - 1, walked);
    const auto sample = std::size_t(next - _lengths.begin()) - 1;
    const float length = _lengths[sample + 1] - _lengths[sample];
    const float place = float(sample) + (length > 0 ? (walked - _lengths[sample]) / length : 0);
    const auto segment = std::min(std::size_t(place) / SamplesPerSegment, _points.size() - 2);
    return On(segment, place / SamplesPerSegment - float(segment));
}

}  // namespace TweenCourses
