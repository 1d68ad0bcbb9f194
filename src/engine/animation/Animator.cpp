/*
 * Moves the parts of a scene object through named states of keyframes. OnCreate() records how each
 * part looks at rest and shows the first state. After that, OnUpdate() advances the time, lets a
 * transition or the end of a state lead on through Play(), and otherwise has Apply() write the
 * values for the current time. Offsets, rotations, scales and opacities are computed from the
 * recorded look, not from the last frame. Tracks find their Part again by its path.
 */
#include "engine/animation/Animator.h"

#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Image.h"
#include "engine/ui/UIRect.h"

#include <algorithm>

// One object that some state moves, and how it looks at rest.
struct Animator::Part {
    std::string path;
    Ref<SceneObject> object;
    Ref<Renderer> renderer;
    Ref<SpriteRenderer> sprites;
    Ref<UIGraphic> graphic;
    Ref<Image> image;
    Ref<UIRect> rect;

    // Read through the references above. Members are initialised in the order of declaration, so
    // these must stay below them.
    glm::vec2 position, scale;
    float rotation;
    Color tint;
    Sprite sprite;
    bool isActive;

    Part(std::string partPath, SceneObject& target)
        : path(std::move(partPath)),
          object(target),
          renderer(target.Find<Renderer>()),
          sprites(target.Find<SpriteRenderer>()),
          graphic(target.Find<UIGraphic>()),
          image(target.Find<Image>()),
          rect(target.Find<UIRect>()),
          position(rect ? rect->Position() : glm::vec2(target.Position())),
          scale(target.Scale()),
          rotation(target.Rotation()),
          tint(renderer  ? renderer->Tint()
               : graphic ? graphic->Tint()
                         : White),
          sprite(sprites ? sprites->GetSprite()
                 : image ? image->GetSprite()
                         : Sprite()),
          isActive(target.IsSwitchedOn()) {}

    // Makes the same choice as the constructor, so a recorded position goes back to where it was
    // read from.
    void SetPosition(glm::vec2 value) const { rect ? rect->SetPosition(value) : object->SetPosition(value); }
    void SetTint(const Color& value) const {
        if (renderer) renderer->SetTint(value);
        if (graphic) graphic->SetTint(value);
    }
    void SetOpacity(float value) const {
        if (renderer) renderer->SetOpacity(value);
        if (graphic) graphic->SetOpacity(value);
    }
    void SetSprite(const Sprite& value) const {
        if (sprites) sprites->SetSprite(value);
        if (image) image->SetSprite(value);
    }

    using What = AnimationTrack::What;
    void Rest(What what) const;
    void Show(What what, const glm::vec4& value) const;
};

// Puts back only the property that a track moved; the others keep their current values.
void Animator::Part::Rest(What what) const {
    switch (what) {
        case What::Offset:
            SetPosition(position);
            break;
        case What::Rotation:
            object->SetRotation(rotation);
            break;
        case What::Scale:
            object->SetScale(scale);
            break;
        case What::Opacity:
            SetOpacity(tint.a);
            break;
        case What::Tint:
            SetTint(tint);
            break;
        case What::Sprite:
            SetSprite(sprite);
            break;
        case What::Active:
            object->SetActive(isActive);
            break;
    }
}

// Starts from the recorded look each time, so repeated calls don't add up: with a rest position of
// (10, 5), an offset of (0, 3) gives (10, 8) however often it is shown. Tint and Active take the
// value as it is.
void Animator::Part::Show(What what, const glm::vec4& value) const {
    switch (what) {
        case What::Offset:
            SetPosition(position + glm::vec2(value));
            break;
        case What::Rotation:
            object->SetRotation(rotation + value.x);
            break;
        case What::Scale:
            object->SetScale(scale * glm::vec2(value));
            break;
        case What::Opacity:
            // Relative to the alpha at rest: 0.8 there and a key of 0.5 give 0.4.
            SetOpacity(tint.a * value.x);
            break;
        case What::Tint:
            SetTint(value);
            break;
        case What::Active:
            object->SetActive(value.x != 0);
            break;
        // Sprites don't fit into a vec4; Apply() passes them to SetSprite() itself.
        case What::Sprite:
            break;
    }
}

// Stores keys of different types as vec4, so that ValueAt() needs only one way of blending.
template <class T, class Convert>
static AnimationTrack TrackOf(std::string part, AnimationTrack::What what,
                              const std::vector<Keyframe<T>>& keys, Convert convert) {
    AnimationTrack track{std::move(part), what, {}, {}};
    for (const Keyframe<T>& key : keys) track.keys.push_back({key.time, convert(key.value), key.ease});
    return track;
}

AnimationTrack AnimationTrack::Offset(std::string part, std::vector<Keyframe<glm::vec2>> keys) {
    return TrackOf(std::move(part), What::Offset, keys,
                   [](glm::vec2 value) { return glm::vec4(value, 0, 0); });
}
AnimationTrack AnimationTrack::Rotation(std::string part, std::vector<Keyframe<float>> keys) {
    // Fills all four components, of which Show() reads only x.
    return TrackOf(std::move(part), What::Rotation, keys, [](float value) { return glm::vec4(value); });
}
AnimationTrack AnimationTrack::Scale(std::string part, std::vector<Keyframe<glm::vec2>> keys) {
    return TrackOf(std::move(part), What::Scale, keys,
                   [](glm::vec2 value) { return glm::vec4(value, 0, 0); });
}
AnimationTrack AnimationTrack::Opacity(std::string part, std::vector<Keyframe<float>> keys) {
    return TrackOf(std::move(part), What::Opacity, keys, [](float value) { return glm::vec4(value); });
}
AnimationTrack AnimationTrack::Tint(std::string part, std::vector<Keyframe<Color>> keys) {
    // Color keys already have the stored type, so they are moved in without a conversion.
    return {std::move(part), What::Tint, std::move(keys), {}};
}
AnimationTrack AnimationTrack::Frames(std::string part, std::vector<Keyframe<::Sprite>> sprites) {
    return {std::move(part), What::Sprite, {}, std::move(sprites)};
}
AnimationTrack AnimationTrack::Active(std::string part, std::vector<Keyframe<bool>> keys) {
    // True becomes 1 and false 0, which Show() compares with 0.
    return TrackOf(std::move(part), What::Active, keys, [](bool value) { return glm::vec4(value); });
}

// The key that holds at a time; the first one before that.
template <class T>
static std::size_t KeyAt(const std::vector<Keyframe<T>>& keys, float time) {
    // Keys must be in ascending order of time, because the search stops at the first later one.
    // With keys at 0, 1 and 2 s, a time of 1.5 gives index 1. An empty list also gives 0, so
    // callers rule that out first.
    std::size_t at = 0;
    while (at + 1 < keys.size() && keys[at + 1].time <= time) ++at;
    return at;
}

// Needs at least one key. The value is held before the first key and after the last.
static glm::vec4 ValueAt(const AnimationTrack& track, float time) {
    const std::size_t at = KeyAt(track.keys, time);
    const auto& key = track.keys[at];
    // What is on or off has nothing between.
    if (at + 1 == track.keys.size() || time <= key.time || track.what == AnimationTrack::What::Active)
        return key.value;
    const auto& next = track.keys[at + 1];
    // The next key is later than `time` and this one earlier, so the divisor is above 0. From 2 at
    // 0 s to 6 at 1 s, a linear ease gives 2 + 4 * 0.25 = 3 at 0.25 s.
    return key.value + (next.value - key.value) * next.ease((time - key.time) / (next.time - key.time));
}

static float LengthOf(const AnimationState& state) {
    float length = state.length;
    // A given length wins, even if it cuts off later keys.
    if (length > 0) return length;
    for (const AnimationTrack& track : state.tracks) {
        if (!track.keys.empty()) length = std::max(length, track.keys.back().time);
        if (!track.sprites.empty()) length = std::max(length, track.sprites.back().time);
    }
    return length;
}

Animator::Animator(Settings settings) : _settings(std::move(settings)) {
    // Guarantees that _state is a valid index, which the other methods rely on.
    if (_settings.states.empty()) _settings.states.emplace_back();
    for (AnimationState& state : _settings.states) state.length = LengthOf(state);
}

// Defaulted here because destroying _parts needs the complete Part, which the header only
// declares.
Animator::~Animator() = default;

void Animator::OnCreate() {
    for (const AnimationState& state : _settings.states)
        for (const AnimationTrack& track : state.tracks) {
            // Tracks with the same path share one Part, across states too, so its look is recorded
            // once.
            if (PartOf(track)) continue;
            SceneObject* const object = track.part.empty() ? &Object() : Object().FindChild(track.part);
            if (object)
                _parts.emplace_back(track.part, *object);
            else
                Log::Error("[Animator] {} has no part \"{}\"", Object().Name(), track.part);
        }
    // Must follow the loop, or a Part could record a look that the first state has already
    // changed.
    Apply();
}

// The pointer stays valid because _parts grows only in OnCreate(). It is null for a part that
// wasn't found there, and callers skip such tracks.
const Animator::Part* Animator::PartOf(const AnimationTrack& track) const {
    const auto found =
        std::find_if(_parts.begin(), _parts.end(), [&](const Part& part) { return part.path == track.part; });
    return found == _parts.end() ? nullptr : &*found;
}

static bool Has(const std::vector<std::string>& names, std::string_view name) {
    return std::find(names.begin(), names.end(), name) != names.end();
}

void Animator::SetTrigger(std::string_view name) {
    // Listed once however often it is set, so a single transition uses it up.
    if (!Has(_triggers, name)) _triggers.emplace_back(name);
}

void Animator::ResetTrigger(std::string_view name) {
    std::erase(_triggers, name);
}

void Animator::SetFlag(std::string_view name, bool isSet) {
    std::erase(_flags, name);
    if (isSet) _flags.emplace_back(name);
}

bool Animator::Flag(std::string_view name) const {
    return Has(_flags, name);
}

// An unknown name leaves the current state running. Playing the current state again restarts it.
void Animator::Play(std::string_view state) {
    const auto found = std::find_if(_settings.states.begin(), _settings.states.end(),
                                    [state](const AnimationState& other) { return other.name == state; });
    if (found == _settings.states.end()) {
        Log::Error("[Animator] {} has no state \"{}\"", Object().Name(), state);
        return;
    }
    Begin(std::size_t(found - _settings.states.begin()));
    Apply();
}

const std::string& Animator::State() const {
    return _settings.states[_state].name;
}

float Animator::Progress() const {
    const float length = _settings.states[_state].length;
    // _time runs on past the end, hence the limit. A state without a length counts as complete.
    return length > 0 ? std::min(_time / length, 1.0f) : 1;
}

// What the state before moved goes back to rest; the new one moves its own parts from there.
void Animator::Begin(std::size_t state) {
    // Needs the tracks of the old state, so it runs before _state changes.
    for (const AnimationTrack& track : _settings.states[_state].tracks)
        if (const Part* part = PartOf(track); part && part->object) part->Rest(track.what);
    _state = state;
    _time = 0;
}

void Animator::OnUpdate() {
    // One that has ended leaves its parts to others.
    const bool wasOver = _time > _settings.states[_state].length;
    const Clock& clock = Clock::Get();
    _time += float(_settings.unscaled ? clock.UnscaledDeltaTime() : clock.DeltaTime()) * _settings.speed;
    // Play() has already shown the new state at time 0.
    if (FollowTransition()) return;

    const AnimationState& state = _settings.states[_state];
    if (_time > state.length) {
        // Keeps what ran over the end: 1.1 s in a state of 1 s goes on at 0.1. With a length of 0
        // there is no remainder to take, so such a state ends like one that doesn't loop.
        if (state.loops && state.length > 0)
            _time = std::fmod(_time, state.length);
        else if (!state.next.empty())
            return Play(state.next);
        else if (wasOver)
            return;
    }
    Apply();
}

// Follows the first transition in the list whose conditions all hold, so their order is their
// priority.
bool Animator::FollowTransition() {
    const std::string& now = State();
    for (const AnimationTransition& transition : _settings.transitions) {
        const bool isAsked = !transition.trigger.empty();
        if (!transition.from.empty() && transition.from != now) continue;
        // Without a trigger, the condition could hold in every frame and restart the state each
        // time. A trigger is used up, so it may restart the current state.
        if (transition.to == now && !isAsked) continue;
        if (isAsked && !Has(_triggers, transition.trigger)) continue;
        // A flag that was never set counts as false. On a mismatch the trigger isn't used up and
        // goes on waiting.
        if (!transition.flag.empty() && Flag(transition.flag) != transition.isSet) continue;
        ResetTrigger(transition.trigger);
        Play(transition.to);
        return true;
    }
    return false;
}

void Animator::Apply() {
    for (const AnimationTrack& track : _settings.states[_state].tracks) {
        const Part* const part = PartOf(track);
        if (!part || !part->object) continue;
        // Sprites aren't blended; each is shown until the time of the next key.
        if (!track.sprites.empty())
            part->SetSprite(track.sprites[KeyAt(track.sprites, _time)].value);
        else if (!track.keys.empty())
            part->Show(track.what, ValueAt(track, _time));
    }
}
