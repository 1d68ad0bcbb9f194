#pragma once

#include "engine/core/Task.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"

#include <string>

class AdsManager;
class Button;

// Asks whether a short film shall double what the player gets.
class DoublingPrompt final : public Component {
public:
    struct Settings {
        Ref<Button> claim, doubled;
    };
    explicit DoublingPrompt(Settings settings) : _settings(std::move(settings)) {}

    // 1 or 2. A film that fails or is left early leaves the question open.
    Task<int> AskAsync(std::string placement, CancellationToken token);

    void Inject(Resolver& from) override;
    void OnCreate() override;

private:
    void SetShown(bool isShown);
    Task<bool> WatchToItsEnd(std::string placement, CancellationToken token);

    Settings _settings;
    AdsManager* _ads = nullptr;
};

// Hidden until it asks. `toMiddle` counts from the middle of the view.
DoublingPrompt& AddDoublingPrompt(SceneObject& view, float toMiddle);
