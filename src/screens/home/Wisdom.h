#pragma once

#include "engine/core/Task.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "engine/ui/UIRect.h"
#include "ui-framework/navigation/ViewEntry.h"

class AudioManager;
class UIText;

// The owl with the player's wisdom points.
class WisdomIndicator final : public Component {
public:
    struct Settings {
        Ref<SceneObject> owl, leftWing, rightWing, eyes, closedEyes;
        Ref<UIText> points;
    };
    explicit WisdomIndicator(Settings settings) : _settings(std::move(settings)) {}

    void SetPoints(int points);
    // The owl grows and flaps its wings while the points count up.
    Task<> CountUp(int from, int to, CancellationToken token);

    void Inject(Resolver& from) override;

private:
    Settings _settings;
    AudioManager* _audio = nullptr;
};

// `points` is the text that shows the points; it can be anywhere.
WisdomIndicator& AddWisdomIndicator(SceneObject& parent, UIRect::Settings place, Ref<UIText> points);

inline constexpr const char* WisdomProgressViewId = "wisdom_progress";

// Counts up the wisdom points of the last won level.
ViewEntry WisdomProgressPopup();
