#pragma once

#include "engine/core/Ease.h"
#include "engine/draw/Color.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Component.h"

#include <string>
#include <string_view>
#include <vector>

#include <glm/vec2.hpp>

// What a state does to one part of the look over time. Between two keys the value follows the later one's
// ease.
template <class T>
struct Keyframe {
    float time;  // seconds since the state began
    T value;
    Ease ease = Ease::Linear;
};

struct AnimationTrack {
    // Offset and Rotation add to the pose that the part had when the animator was made, Scale multiplies it.
    enum class What { Offset, Rotation, Scale, Opacity, Tint, Sprite, Active };

    std::string part;  // path below the animator's object; empty: the object itself
    What what;
    std::vector<Keyframe<glm::vec4>> keys;
    std::vector<Keyframe<Sprite>> sprites;

    static AnimationTrack Offset(std::string part, std::vector<Keyframe<glm::vec2>> keys);
    static AnimationTrack Rotation(std::string part, std::vector<Keyframe<float>> keys);
    static AnimationTrack Scale(std::string part, std::vector<Keyframe<glm::vec2>> keys);
    static AnimationTrack Opacity(std::string part, std::vector<Keyframe<float>> keys);
    static AnimationTrack Tint(std::string part, std::vector<Keyframe<Color>> keys);
    static AnimationTrack Frames(std::string part, std::vector<Keyframe<Sprite>> sprites);
    static AnimationTrack Active(std::string part, std::vector<Keyframe<bool>> keys);
};

struct AnimationState {
    std::string name;
    std::vector<AnimationTrack> tracks;
    float length = 0;  // 0: until the last key
    bool loops = false;
    std::string next;  // begins by itself when this one has ended; empty: it holds its last keys
};

// Leads from one state to another as soon as its condition holds.
struct AnimationTransition {
    std::string from;  // empty: from any other state
    std::string to;
    std::string trigger;  // used up by the transition
    std::string flag;     // with isSet: wanted value of a flag
    bool isSet = true;
};

// Plays named states of keyframes on the parts of its object. The first state is the one at rest. What a
// state doesn't move goes back to how it was at rest.
class Animator final : public Component {
public:
    struct Settings {
        std::vector<AnimationState> states;
        std::vector<AnimationTransition> transitions;
        float speed = 1;
        bool unscaled = false;
    };
    explicit Animator(Settings settings);
    ~Animator() override;

    // A trigger waits until a transition uses it up.
    void SetTrigger(std::string_view name);
    void ResetTrigger(std::string_view name);
    void SetFlag(std::string_view name, bool isSet);
    bool Flag(std::string_view name) const;

    // Begins a state at once, from its start.
    void Play(std::string_view state);
    const std::string& State() const;
    // From 0 to 1 through the state; one that has ended stays at 1.
    float Progress() const;
    void SetSpeed(float speed) { _settings.speed = speed; }

    void OnCreate() override;
    void OnUpdate() override;

private:
    struct Part;

    const Part* PartOf(const AnimationTrack& track) const;
    void Begin(std::size_t state);
    bool FollowTransition();
    void Apply();

    Settings _settings;
    std::vector<Part> _parts;
    std::vector<std::string> _triggers, _flags;  // those that are set
    std::size_t _state = 0;
    float _time = 0;
};
