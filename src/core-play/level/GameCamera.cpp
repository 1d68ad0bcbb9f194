/*
 * Computes the zoom and position of an orthographic camera so that the level's cells fit into the
 * part of the screen that the bars leave free. Fitting a level stores the bounds of its cells and
 * the board. Recalculate then measures the bars and derives the camera from this stored state, so
 * changes of the screen, the bars or the offset need no level data. The debug areas and the log
 * come last because they read the camera that has just been set.
 */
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
static CellSet FindFramedCells(const LevelData& level) {
    // Listed empty cells are taken as the floor. Only a level that lists none gets its floor from
    // the grid, as every cell without a wall.
    CellSet cells(level.emptyCells.begin(), level.emptyCells.end());
    if (cells.empty()) {
        CellSet walls;
        for (const auto& wall : level.obstacles) walls.insert(wall.position);
        for (int y = 0; y < level.height; ++y)
            for (int x = 0; x < level.width; ++x)
                if (!walls.contains({x, y})) cells.emplace(x, y);
    }
    // A dispenser may lie outside the floor and must still be visible.
    for (const auto& dispenser : level.dispensers) cells.insert(dispenser.position);
    return cells;
}

void GameCamera::AdjustCameraToFitGrid(const LevelData& level, const BoardContext& board) {
    const CellSet cells = FindFramedCells(level);
    Cell lowest(0), highest(level.width - 1, level.height - 1);
    // The bounds start from a real cell, so the unused margin of a grid isn't framed. The whole
    // grid is the fallback when there are no cells at all.
    if (!cells.empty()) lowest = highest = *cells.begin();
    for (const Cell cell : cells) {
        lowest = glm::min(lowest, cell);
        highest = glm::max(highest, cell);
    }
    _lowest = lowest;
    // The upper bound is exclusive: columns 2 to 6 give 2 and 7, whose difference is the width of
    // 5 cells.
    _highest = highest + 1;
    _cellCount = cells.size();
    _board = board;
    _hasLevel = true;
    Recalculate();
}

void GameCamera::Recalculate() {
    // Screen and bar changes can arrive before the first level, when there is nothing to fit.
    if (!_hasLevel || !_settings.camera) return;
    Camera& camera = *_settings.camera;
    const Bars bars = MeasureBars();
    // The padding is in world units and is added on both sides, whatever the cell size.
    const glm::vec2 map = (_highest - _lowest) * _board.CellSize() + 2 * _settings.padding;
    // The orthographic size is half the visible height, so the larger demand wins. For a map of 8
    // x 10 units, an aspect of 0.5 and 0.8 of the height free, the height needs 10 / 2 / 0.8 =
    // 6.25 and the width 8 / 2 / 0.5 = 8, so the size is 8.
    const float size =
        std::max({map.y / 2 / bars.free, map.x / 2 / camera.Aspect(), _settings.minOrthographicSize});
    camera.SetOrthographicSize(size);

    const glm::vec3 middle = _board.GridToWorld((_lowest + _highest) / 2.0f);
    // Moving the camera up moves the board down on the screen, into the middle of the free part.
    // With size 8, a top bar of 0.15 and a bottom bar of 0.05 the camera rises by 8 * 0.1 = 0.8
    // units.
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
    // Cells lie below their anchors, hence the step of one cell down, the same as the default
    // centerOffset.
    const glm::vec2 middle(_board.GridToWorld((_lowest + _highest) / 2.0f - glm::vec2(0, 1)));
    const auto onScreen = [&](glm::vec2 place) {
        return _settings.camera->WorldToViewport(glm::vec3(place, _board.Origin().z));
    };
    _settings.debugMapArea->SetAnchors(onScreen(middle - map / 2.0f), onScreen(middle + map / 2.0f));
}

void GameCamera::LogFit(const Bars& bars, glm::vec2 map) const {
    const Camera& camera = *_settings.camera;
    const glm::vec2 screen = Device::Get().ScreenSize(), cells = _highest - _lowest;
    const glm::vec3 place = camera.Object().WorldPosition(), offset = _settings.centerOffset;
    const float size = camera.OrthographicSize(), aspect = camera.Aspect();
    // Repeats the two demands from Recalculate to tell which one decided; keep the formulas in
    // step.
    const float byWidth = map.x / 2 / aspect, byHeight = map.y / 2 / bars.free;
    const glm::vec2 seen = 2 * size * glm::vec2(aspect, 1),
                    middle(_board.GridToWorld((_lowest + _highest) / 2.0f));
    // In pixels from the bottom: with bars of 0.05 below and 0.15 above, a screen of 1000 px has
    // its free middle at 0.9 / 2 * 1000 = 450.
    const float freeMiddle = (1 + bars.bottom - bars.top) / 2 * screen.y;
    Log::Message(
        "[GameCamera] Map\n"
        "  {} cells, x[{}..{}]={} y[{}..{}]={}\n"
        "  cell size {:.2f}, padding {:.2f}: {:.2f} x {:.2f} world units",
        _cellCount, _lowest.x, _highest.x - 1, cells.x, _lowest.y, _highest.y - 1, cells.y, _board.CellSize(),
        _settings.padding, map.x, map.y);
    Log::Message(
        "[GameCamera] Zoom\n"
        "  screen {:.0f}x{:.0f}, aspect {:.3f}, free {:.0f}px = {:.1f}%\n"
        "  by width {:.2f}, by height {:.2f}, at least {:.1f}: chosen {} {:.2f}\n"
        "  visible {:.2f} x {:.2f} world units, {:.2f} x {:.2f} of them free\n"
        "  the map fills {:.1f}% of the width, {:.1f}% of the free height",
        screen.x, screen.y, aspect, bars.free * screen.y, bars.free * 100, byWidth, byHeight,
        _settings.minOrthographicSize, byWidth >= byHeight ? "WIDTH" : "HEIGHT", size, seen.x, seen.y, seen.x,
        seen.y * bars.free, byWidth / size * 100, byHeight / size * 100);
    Log::Message(
        "[GameCamera] Centring\n"
        "  origin ({:.2f}, {:.2f}), cell size {:.2f}, middle of the map ({:.2f}, {:.2f})\n"
        "  middle of the screen {:.0f}px, of its free part {:.0f}px: shift {:.3f} world units ({:.0f}px)\n"
        "  offset ({:.2f}, {:.2f}, {:.2f}), camera ({:.2f}, {:.2f}, {:.2f})",
        _board.Origin().x, _board.Origin().y, _board.CellSize(), middle.x, middle.y, screen.y / 2, freeMiddle,
        size * (bars.top - bars.bottom), freeMiddle - screen.y / 2, offset.x, offset.y, offset.z, place.x,
        place.y, place.z);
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
    // The bars are laid out first, as their edges are read right below and may still be outdated.
    Canvas::LayOutAll();
    const float height = Device::Get().ScreenSize().y;
    // The lower edge of the top bar and the upper edge of the bottom bar. A missing bar counts as
    // the edge of the screen and so covers nothing.
    const float topEdge = _settings.topBar ? _settings.topBar->ScreenPoint({0, 0}).y : height;
    const float bottomEdge = _settings.bottomBar ? _settings.bottomBar->ScreenPoint({0, 1}).y : 0;
    // A bar that has been moved off the screen would give a negative share, which is cut to 0.
    Bars bars{.top = std::max(1 - topEdge / height, 0.0f), .bottom = std::max(bottomEdge / height, 0.0f)};
    const float free = 1 - bars.top - bars.bottom;
    // Bars that leave a pixel or less keep the default of 1, because Recalculate divides by this
    // value.
    if (free * height > 1) bars.free = free;
    if (_settings.debugLog)
        Log::Message(
            "[GameCamera] Bars\n"
            "  canvas from 0.0 to {:.1f}\n"
            "  top bar down to {:.1f}: {:.1f}% of the screen ({:.0f}px)\n"
            "  bottom bar up to {:.1f}: {:.1f}% of the screen ({:.0f}px)\n"
            "  free {:.1f}% ({:.0f}px of {:.0f}px)",
            height, topEdge, bars.top * 100, bars.top * height, bottomEdge, bars.bottom * 100,
            bars.bottom * height, free * 100, free * height, height);
    return bars;
}
