/*
 * Works out the values of keyframe tracks at a moment of a clip and applies them to the parts of
 * an object. Play puts back the parts that earlier clips touched, shows the first moment and
 * starts a tween whose value is the time in the clip. Each step of it goes through Show, which
 * gets its parts from PartOf.
 */
#include "shelf/animation/Animator.h"

#include "engine/core/Log.h"
#include "engine/scene/SceneObject.h"

#include <glm/common.hpp>

#include <algorithm>

// Needs at least one key. Before the first key its value holds, and after the last one that of the
// last.
static glm::vec2 ValueAt(const AnimationTrack& track, float time) {
    const auto& keys = track.keys;
    const auto next = std::ranges::find_if(keys, [time](const auto& key) { return key.time > time; });
    if (next == keys.begin()) return next->value;
    const AnimationKey& last = *std::prev(next);
    // There is nothing between on and off.
    if (next == keys.end() || track.what == AnimationTrack::What::Active) return last.value;
    // The ease belongs to the key being reached. Between keys at 0.2 and 0.6, time 0.3 gives it
    // 0.25. `next` is later than `time` and `last` isn't, so the divisor is above zero.
    return glm::mix(last.value, next->value, next->ease((time - last.time) / (next->time - last.time)));
}

static float LengthOf(const AnimationClip& clip) {
    float length = 0;
    for (const AnimationTrack& track : clip.tracks) length = std::max(length, track.keys.back().time);
    return length;
}

void Animator::Play(std::string_view name, std::optional<bool> loops) {
    const auto clip = std::ranges::find(_settings.clips, name, &AnimationClip::name);
    if (clip == _settings.clips.end()) {
        Log::Error("[Animator] {} has no clip \"{}\"", Object().Name(), name);
        return;
    }
    // Stopped before the reset, so that the old clip can't move the parts again.
    _playing.Kill();
    for (const auto& [path, part] : _parts) {
        part.look.Reset();
        if (part.look) part.look.object->SetActive(part.isActive);
    }
    Show(*clip, 0);
    const float length = LengthOf(*clip);
    _playing = Tween::Between(0, length, length, [this, &clip = *clip](float time) { Show(clip, time); })
                   .SetEase(Ease::Linear)
                   .SetLoops(loops.value_or(clip->loops) ? Tween::Endless : 1)
                   .Unscaled()
                   .LinkTo(*this);
}

// Remembers a part on first use, before a track has changed it, so that Play can restore that
// state.
Animator::Part* Animator::PartOf(const std::string& path) {
    if (const auto known = _parts.find(path); known != _parts.end()) return &known->second;
    SceneObject* const object = path.empty() ? &Object() : Object().FindChild(path);
    if (object)
        return &_parts.emplace(path, Part{AnimatedPart(*object), object->IsSwitchedOn()}).first->second;
    Log::Error("[Animator] {} has no part \"{}\"", Object().Name(), path);
    return nullptr;
}

void Animator::Show(const AnimationClip& clip, float time) {
    for (const AnimationTrack& track : clip.tracks) {
        const Part* const part = PartOf(track.part);
        if (!part || !part->look) continue;
        const glm::vec2 value = ValueAt(track, time);
        switch (track.what) {
            case AnimationTrack::What::Offset:
                part->look.SetOffset(value);
                break;
            case AnimationTrack::What::Turn:
                part->look.SetTurn(value.x);
                break;
            case AnimationTrack::What::Scale:
                part->look.SetScale(value);
                break;
            case AnimationTrack::What::Opacity:
                part->look.SetOpacity(value.x);
                break;
            case AnimationTrack::What::Active:
                part->look.object->SetActive(value.x != 0);
                break;
        }
    }
}
