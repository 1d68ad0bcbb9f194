#include "core-play/level/GameCamera.h"

#include "core-play/model/LevelData.h"
#include "engine/core/Log.h"
#include "engine/device/Device.h"
#include "engine/draw/Camera.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Canvas.h"

#include <glm/common.hpp>

#include <algorithm>

void GameCamera::OnCreate() {
    Listen(Device::Get().OnScreenChanged, &GameCamera::Recalculate);
}

// Walls are only the border of the floor, so they aren't framed themselves.
static std::vector<Cell> FindFramedCells(const LevelData& level) {
    std::vector<Cell> cells = level.emptyCells;
    if (cells.empty()) {
        CellSet walls;
        for (const auto& wall : level.obstacles) walls.insert(wall.position);
        for (int y = 0; y < level.height; ++y)
            for (int x = 0; x < level.width; ++x)
                if (!walls.contains({x, y})) cells.emplace_back(x, y);
    }
    for (const auto& dispenser : level.dispensers) cells.push_back(dispenser.position);
    return cells;
}

void GameCamera::AdjustCameraToFitGrid(const LevelData& level, const BoardContext& board) {
    const std::vector<Cell> cells = FindFramedCells(level);
    Cell lowest(0), highest(level.width - 1, level.height - 1);
    if (!cells.empty()) lowest = highest = cells.front();
    for (const Cell cell : cells) {
        lowest = glm::min(lowest, cell);
        highest = glm::max(highest, cell);
    }
    _lowest = lowest;
    _highest = highest + 1;
    _board = board;
    _hasLevel = true;
    Recalculate();
}

void GameCamera::Recalculate() {
    if (!_hasLevel || !_settings.camera) return;
    Camera& camera = *_settings.camera;
    const Bars bars = MeasureBars();
    const float freePart = std::max(1 - bars.top - bars.bottom, 0.01f);
    const glm::vec2 map = (_highest - _lowest) * _board.CellSize() + 2 * _settings.padding;
    const float size =
        std::max({map.y / 2 / freePart, map.x / 2 / camera.Aspect(), _settings.minOrthographicSize});
    camera.SetOrthographicSize(size);

    const glm::vec3 middle = _board.GridToWorld((_lowest + _highest) / 2.0f);
    const float upwards = size * (bars.top - bars.bottom);
    camera.Object().SetWorldPosition(glm::vec3(middle.x, middle.y + upwards, _settings.cameraBaseZ) +
                                     _settings.centerOffset * _board.CellSize());
    ShowFit(bars, map);
    if (_settings.debugLog) LogFit(bars, map);
}

void GameCamera::ShowFit(const Bars& bars, glm::vec2 map) const {
    if (_settings.debugAvailableArea)
        _settings.debugAvailableArea->SetAnchors({0, bars.bottom}, {1, 1 - bars.top});
    if (!_settings.debugMapArea) return;
    const glm::vec2 middle(_board.GridToWorld((_lowest + _highest) / 2.0f - glm::vec2(0, 1)));
    const auto onScreen = [&](glm::vec2 place) {
        return _settings.camera->WorldToViewport(glm::vec3(place, _board.Origin().z));
    };
    _settings.debugMapArea->SetAnchors(onScreen(middle - map / 2.0f), onScreen(middle + map / 2.0f));
}

void GameCamera::LogFit(const Bars& bars, glm::vec2 map) const {
    const Camera& camera = *_settings.camera;
    const glm::vec2 screen = Device::Get().ScreenSize();
    const glm::vec3 place = camera.Object().WorldPosition();
    const float free = 1 - bars.top - bars.bottom, size = camera.OrthographicSize(), aspect = camera.Aspect();
    const float byWidth = map.x / 2 / aspect, byHeight = map.y / 2 / free;
    Log::Message(
        "[GameCamera] Bars\n"
        "  top {:.1f}% of the screen, bottom {:.1f}%, free {:.1f}% ({:.0f}px of {:.0f}px)",
        bars.top * 100, bars.bottom * 100, free * 100, free * screen.y, screen.y);
    Log::Message(
        "[GameCamera] Map\n"
        "  cells x[{}..{}] y[{}..{}], cell size {:.2f}, padding {:.2f}: {:.2f} x {:.2f} world units",
        _lowest.x, _highest.x - 1, _lowest.y, _highest.y - 1, _board.CellSize(), _settings.padding, map.x,
        map.y);
    Log::Message(
        "[GameCamera] Zoom\n"
        "  screen {:.0f}x{:.0f}, aspect {:.3f}: by width {:.2f}, by height {:.2f}, at least {:.1f}\n"
        "  chosen {} {:.2f}; the map fills {:.1f}% of the width, {:.1f}% of the free height",
        screen.x, screen.y, aspect, byWidth, byHeight, _settings.minOrthographicSize,
        byWidth >= byHeight ? "WIDTH" : "HEIGHT", size, byWidth / size * 100, byHeight / size * 100);
    Log::Message(
        "[GameCamera] Centring\n"
        "  shift {:.3f} world units, offset ({:.2f}, {:.2f}, {:.2f}), camera ({:.2f}, {:.2f}, {:.2f})",
        size * (bars.top - bars.bottom), _settings.centerOffset.x, _settings.centerOffset.y,
        _settings.centerOffset.z, place.x, place.y, place.z);
}

void GameCamera::SetCenterOffsetY(float y) {
    _settings.centerOffset.y = y;
    Recalculate();
}

void GameCamera::SetBars(Ref<UIRect> top, Ref<UIRect> bottom) {
    _settings.topBar = std::move(top);
    _settings.bottomBar = std::move(bottom);
    Recalculate();
}

GameCamera::Bars GameCamera::MeasureBars() const {
    Canvas::LayOutAll();
    const float height = Device::Get().ScreenSize().y;
    Bars bars;
    if (_settings.topBar) bars.top = std::max(1 - _settings.topBar->ScreenPoint({0, 0}).y / height, 0.0f);
    if (_settings.bottomBar)
        bars.bottom = std::max(_settings.bottomBar->ScreenPoint({0, 1}).y / height, 0.0f);
    return bars;
}
