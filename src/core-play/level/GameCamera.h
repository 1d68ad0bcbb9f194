#pragma once

#include "core-play/board/BoardContext.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"

#include <glm/vec2.hpp>
#include <glm/vec3.hpp>

class Camera;
class UIRect;
struct LevelData;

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
        // To check the fit by eye; either may be missing. They are placed over the free part of the screen
        // and over the framed board, in a canvas that fills the screen.
        Ref<UIRect> debugAvailableArea, debugMapArea;
        bool debugLog = false;  // logs how size and position were computed
    };
    explicit GameCamera(Settings settings) : _settings(std::move(settings)) {}

    void AdjustCameraToFitGrid(const LevelData& level, const BoardContext& board);
    void AdjustToLevel(const LevelData& level, const BoardContext& board) {
        AdjustCameraToFitGrid(level, board);
    }
    // Fits again after the bars or the screen have changed.
    void Recalculate();
    void SetCenterOffsetY(float y);
    // The board is fitted between them.
    void SetBars(Ref<UIRect> top, Ref<UIRect> bottom);

    void OnCreate() override;

private:
    // The parts of the screen's height that the bars cover.
    struct Bars {
        float top = 0, bottom = 0;
        float free = 1;  // between them; 1 if nothing is left
    };
    Bars MeasureBars() const;
    void ShowFit(const Bars& bars, glm::vec2 map) const;
    void LogFit(const Bars& bars, glm::vec2 map) const;

    Settings _settings;
    BoardContext _board;
    glm::vec2 _lowest{0}, _highest{0};  // corners of the framed cells, in cells
    std::size_t _cellCount = 0;
    bool _hasLevel = false;
};
