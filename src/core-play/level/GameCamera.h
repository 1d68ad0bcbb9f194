#pragma once

#include "core-play/level/BoardContext.h"
#include "core-play/model/LevelData.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"

#include <glm/vec3.hpp>

class Camera;
class UIRect;

// Frames the board between the bars at the top and the bottom of the screen.
class GameCamera final : public Component {
public:
    struct Settings {
        Ref<Camera> camera;
        glm::vec3 centerOffset{0, -1, 0};  // cells lie below their anchors
        float cameraBaseZ = -10;
        float padding = 0.5f;
        float minOrthographicSize = 3;
        Ref<UIRect> topBar, bottomBar;  // either may be missing
    };
    explicit GameCamera(Settings settings);

    void AdjustCameraToFitGrid(const LevelData& level, const BoardContext& board);
    // Fits again after the bars have changed.
    void Recalculate();
    void SetCenterOffsetY(float y);
};
