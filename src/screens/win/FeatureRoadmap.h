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

// The way from the last feature that opened to the next one.
struct RoadmapProgressState {
    int count = 0, of = 1;
    bool isAboutToUnlock = false;  // the next level has it
    std::string_view icon;

    float Part() const { return isAboutToUnlock ? 1.0f : float(count) / float(of); }
    // After that many won levels; nothing when all features are open.
    static std::optional<RoadmapProgressState> Resolve(const IFeaturesModel& features, int completedLevel);
};

// How far it is to the next surprise. It counts from the state before a win to the one after it.
class RoadmapProgressView final : public Component {
public:
    struct Settings {
        Ref<UIText> count;
        Ref<SceneObject> unlocked;
        Ref<Image> icon;
        Ref<Bar> bar;
    };
    explicit RoadmapProgressView(Settings settings) : _settings(std::move(settings)) {}

    // False when there is nothing to tell.
    bool Prepare(const IFeaturesModel& features, int completedLevel);
    Tween CountUp();

private:
    void Show(const RoadmapProgressState& state);

    Settings _settings;
    RoadmapProgressState _before, _after;
};

RoadmapProgressView& AddRoadmapProgress(SceneObject& panel, UIRect::Settings place);
