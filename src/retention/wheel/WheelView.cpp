/*
 * Builds the prize wheel and turns it to a sector that the caller has already chosen. AddWheel
 * assembles the art and hands the moving parts to WheelView, which puts the lamps in their resting
 * pattern when it is created. TurnTo works out the whole turn in advance with WheelTurn, then
 * samples angle and speed by elapsed unscaled time each frame. The lamps run on their own clock
 * and change when Play gives them a new pattern.
 */
#include "retention/wheel/WheelView.h"

#include "engine/container/Resolver.h"
#include "engine/core/Clock.h"
#include "engine/core/Random.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/UITweens.h"
#include "rewards/views/RewardCollectionContainer.h"
#include "sound/AudioManager.h"
#include "ui-framework/kit/Kit.h"

#include <algorithm>
#include <cmath>

#include <glm/trigonometric.hpp>

constexpr float FullTurn = 360, SectorDegrees = FullTurn / WheelView::SectorCount;
constexpr float Speed = 400;  // degrees per second before braking
constexpr float MinCruise = 2, MaxCruise = 3, MinBraking = 2;
constexpr float EdgeDegrees = 10;  // minimum distance from the edge of a sector at the stop
constexpr float TickDegrees = 28.6f, PointerDegrees = 12;

constexpr float Size = 1000;  // size of the art; the lengths below refer to it
constexpr float PrizeSize = 155, PrizeRoom = 200, PrizeRadius = 297;
constexpr glm::vec2 PointerSize{125, 172};
constexpr double LampSeconds = 0.3;
constexpr float LampFadeSeconds = 0.2f;
constexpr int LampDistance = 4;  // between the two chasing lamps

// The cruise time is random, and the braking time is then fitted so that the turn ends inside the
// sector. From 0 with 2 s of cruising, sector 3 and a random 20 degrees, the target is 155.
// Cruising and the shortest braking reach 1200, so 35 degrees are missing and braking takes 435 /
// 200 = 2.175 s. The stop is at 1235, which is three turns and 155.
WheelTurn::WheelTurn(float from, int sector)
    : _from(from), _cruising(Random::Get().Float(MinCruise, MaxCruise)) {
    constexpr float MinWay = Speed * MinBraking / 2;
    const float wanted =
        SectorDegrees * float(sector) + Random::Get().Float(EdgeDegrees, SectorDegrees - EdgeDegrees);
    // fmod keeps the sign of its first argument, so a negative rest needs a full turn added.
    // Otherwise braking would be shorter than MinBraking.
    const float more = std::fmod(wanted - (from + Speed * _cruising + MinWay), FullTurn);
    _braking = (MinWay + (more < 0 ? more + FullTurn : more)) / (Speed / 2);
}

// Braking lowers the speed evenly to zero, so it covers half the way that cruising would in the
// same time. Both times are clamped, which holds the final angle for any later moment.
float WheelTurn::AngleAt(float seconds) const {
    const float cruised = std::min(seconds, _cruising),
                braked = std::clamp(seconds - _cruising, 0.0f, _braking);
    return _from + Speed * (cruised + braked * (1 - braked / (2 * _braking)));
}

float WheelTurn::SpeedAt(float seconds) const {
    return Speed * (1 - std::clamp((seconds - _cruising) / _braking, 0.0f, 1.0f));
}

// Resetting the time makes the next OnUpdate show the new pattern without waiting out the current
// step.
void RouletteLamps::Play(Pattern pattern) {
    _settings.pattern = pattern;
    _step = 0;
    _nextAt = 0;
}

void RouletteLamps::OnUpdate() {
    const double now = Clock::Get().UnscaledTime();
    if (now < _nextAt) return;
    _nextAt = now + LampSeconds;
    const int count = int(_settings.lights.size());
    // Counting down from the lamp count reverses the direction: with 16 lamps, steps 0, 1 and 2
    // give lamps 0, 15 and 14. The outer remainder turns 16 back into 0 at the first step.
    const int first = _settings.pattern == Pattern::Clockwise ? _step : (count - _step) % count;
    for (int i = 0; i < count; ++i) {
        const bool isLit = _settings.pattern == Pattern::Flash
                               ? _step % 2 == 0
                               : i == first || i == (first + LampDistance) % count;
        FadeTo(*_settings.lights[std::size_t(i)], isLit ? 1 : 0, LampFadeSeconds).Unscaled();
    }
    // Flash keeps alternating across this wrap because both rings have an even number of lamps.
    _step = (_step + 1) % count;
}

// Point on the wheel; the angle is clockwise from the top.
static glm::vec2 OnCircle(float degrees, float radius) {
    return radius * glm::vec2(std::sin(glm::radians(degrees)), std::cos(glm::radians(degrees)));
}

static Ref<RouletteLamps> AddLamps(SceneObject& wheel, int count, float radius, float size) {
    SceneObject& ring = wheel.AddChild("Lamps");
    ring.Add<UIRect>(UIRect::Settings::Filling());
    std::vector<Ref<Image>> lights;
    for (int i = 0; i < count; ++i) {
        // Half a step of offset puts the first of 16 lamps at 11.25 degrees, not at the top.
        const UIRect::Settings place =
            Kit::Middle(glm::vec2(size), OnCircle(FullTurn * (float(i) + 0.5f) / float(count), radius));
        Kit::AddIcon(ring, "wheel/lamp", place);
        lights.push_back(Kit::AddIcon(ring, "wheel/lamp_lit", place, WithAlpha(White, 0)));
    }
    return ring.Add<RouletteLamps>({.lights = std::move(lights)});
}

WheelView& AddWheel(SceneObject& parent, UIRect::Settings place) {
    SceneObject& wheel = parent.AddChild("Wheel");
    // The caller's size is replaced, because the positions and sizes below are in units of the
    // art.
    place.size = glm::vec2(Size);
    wheel.Add<UIRect>(place);
    const auto filling = UIRect::Settings::Filling();
    // The disc is kept apart from rim, hub and lamps, since it is the part that turns.
    WheelView::Settings parts{.disc = Kit::AddIcon(wheel, "wheel/disc", filling)->Object()};
    Kit::AddIcon(wheel, "wheel/rim", filling);
    Kit::AddIcon(wheel, "wheel/hub", Kit::Middle({256, 256}));
    Kit::AddIcon(wheel, "hud/star", Kit::Middle({88, 88}, {0, 4}));
    parts.rim = AddLamps(wheel, 16, 454, 64);
    parts.hub = AddLamps(wheel, 8, 86, 30);
    UIRect::Settings pointer = Kit::Middle(PointerSize, {0, 495});
    pointer.pivot = {0.5f, 1 - 52 / 176.0f};
    parts.pointer = Kit::AddIcon(wheel, "wheel/pointer", pointer)->Object();
    return wheel.Add<WheelView>(std::move(parts));
}

void WheelView::Inject(Resolver& from) {
    from.Fill(_audio);
}

void WheelView::OnCreate() {
    ShowRest();
}

void WheelView::ShowRest() {
    _settings.rim->Play(RouletteLamps::Pattern::Clockwise);
    _settings.hub->Play(RouletteLamps::Pattern::CounterClockwise);
    _settings.pointer->SetRotation(0);
}

void WheelView::AddPrize(int sector, const Rewards& prize) {
    // This is the middle of the sector, 22.5 degrees clockwise for sector 0. Disc angles run the
    // other way, so turning the disc by the same amount brings the prize to the top, and the
    // opposite tilt makes it upright there.
    const float angle = SectorDegrees * (float(sector) + 0.5f);
    AddRewardRow(*_settings.disc, Kit::Middle({0, 0}, OnCircle(angle, PrizeRadius)), prize,
                 {.size = PrizeSize, .step = PrizeSize, .width = PrizeRoom})
        .Object()
        .SetRotation(-angle);
}

Task<> WheelView::TurnTo(int sector, CancellationToken token) {
    for (const auto& lamps : {_settings.rim, _settings.hub}) lamps->Play(RouletteLamps::Pattern::Flash);
    const WheelTurn turn(_settings.disc->Rotation(), sector);
    const double begin = Clock::Get().UnscaledTime();
    float tickAt = turn.AngleAt(0);
    // The condition is tested after a frame has been drawn, so the last pass runs with the time at
    // or past the end and sets the exact final angle.
    for (float seconds = 0; seconds < turn.Seconds(); co_await NextFrame(token)) {
        seconds = float(Clock::Get().UnscaledTime() - begin);
        const float angle = turn.AngleAt(seconds);
        _settings.disc->SetRotation(angle);
        // One swing per sector, fading as the wheel slows down.
        _settings.pointer->SetRotation(PointerDegrees * std::sin(glm::radians(angle) * SectorCount) *
                                       turn.SpeedAt(seconds) / Speed);
        if (angle < tickAt) continue;
        _audio->PlaySound(AudioType::WheelTick);
        // Counting from the current angle gives at most one tick per frame, even after a long one.
        // At full speed ticks are about 0.07 s apart, and the gaps grow during braking.
        tickAt = angle + TickDegrees;
    }
    ShowRest();
}
