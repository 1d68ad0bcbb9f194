#pragma once

#include "engine/core/Tween.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "engine/ui/UIRect.h"

#include <optional>
#include <string_view>

class Bar;
class Image;
class IFeaturesModel;
class UIText;

// Progress from the last unlocked feature to the next one.
struct RoadmapProgressState {
    int count = 0, of = 1;
    bool isAboutToUnlock = false;  // unlocked with the next level
    std::string_view icon;

    float Part() const { return isAboutToUnlock ? 1.0f : float(count) / float(of); }
    // nullopt if all features are unlocked.
    static std::optional<RoadmapProgressState> Resolve(const IFeaturesModel& features, int completedLevel);
};

// Progress bar towards the next feature. Counts up from the state before a win to the one after it.
class RoadmapProgressView final : public Component {
public:
    struct Settings {
        Ref<UIText> count;
        Ref<SceneObject> unlocked, highlight;  // shown when the next level unlocks the feature
        Ref<Image> icon;
        Ref<Bar> bar;
    };
    explicit RoadmapProgressView(Settings settings) : _settings(std::move(settings)) {}

    // Returns false if there is nothing to show.
    bool Prepare(const IFeaturesModel& features, int completedLevel);
    // Hides and switches its object off in the end if the win unlocked the last feature.
    Tween CountUp();

private:
    void Show(const RoadmapProgressState& state);

    Settings _settings;
    RoadmapProgressState _before;
    std::optional<RoadmapProgressState> _after;
};

RoadmapProgressView& AddRoadmapProgress(SceneObject& panel, UIRect::Settings place);
