#pragma once

#include "engine/core/Ease.h"
#include "engine/scene/Component.h"
#include "ui-framework/animation/AnimatedPart.h"

#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

// The value at a time of a clip, and the ease with which it is reached.
struct AnimationKey {
    AnimationKey(float at, glm::vec2 reached, Ease by = Ease::Linear) : time(at), value(reached), ease(by) {}
    AnimationKey(float at, float reached, Ease by = Ease::Linear)
        : AnimationKey(at, glm::vec2(reached), by) {}

    float time;
    glm::vec2 value;
    Ease ease;
};

// Moves one part during a clip. Offset and turn add to its initial pose, the scale multiplies it.
struct AnimationTrack {
    enum class What { Offset, Turn, Scale, Opacity, Active };

    std::string part;  // its path below the animator's object; empty for the object itself
    What what;
    std::vector<AnimationKey> keys;
};

struct AnimationClip {
    std::string name;
    std::vector<AnimationTrack> tracks;
    bool loops = false;
};

// Plays named clips of keyframes on the parts of its object. A part that a clip doesn't move returns to its
// initial state.
class Animator final : public Component {
public:
    struct Settings {
        std::vector<AnimationClip> clips;
    };
    explicit Animator(Settings settings) : _settings(std::move(settings)) {}

    bool HasClips() const { return !_settings.clips.empty(); }
    // Starts from the beginning of the clip. It then holds its last keys, unless it loops.
    void Play(std::string_view clip, std::optional<bool> loops = std::nullopt);

private:
    struct Part {
        AnimatedPart look;
        bool isActive;
    };
    Part* PartOf(const std::string& path);
    void Show(const AnimationClip& clip, float time);

    Settings _settings;
    std::map<std::string, Part> _parts;  // those that were animated so far
    Tween _playing;
};
