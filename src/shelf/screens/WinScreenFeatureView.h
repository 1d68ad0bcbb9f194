#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "engine/scene/SceneObject.h"

// Hides the feature row of a win screen, with its separator, when no feature has anything to show. Checks
// once each time it is enabled, after the features have decided.
class WinScreenFeatureView final : public Component {
public:
    struct Settings {
        Ref<SceneObject> featuresSeparator, featuresHolder;
    };
    explicit WinScreenFeatureView(Settings settings) : _settings(std::move(settings)) {}

    void OnLateUpdate() override {
        SceneObject& holder = *_settings.featuresHolder;
        bool hasFeature = false;
        for (int i = 0; i < holder.ChildCount(); ++i) hasFeature |= holder.Child(i).IsSwitchedOn();
        _settings.featuresSeparator->SetActive(hasFeature);
        holder.SetActive(hasFeature);
        SetEnabled(false);
    }

private:
    Settings _settings;
};
