#include "core-play/level/GameCamera.h"

#include "core-play/board/BoardContext.h"
#include "core-play/model/LevelData.h"
#include "engine/core/Log.h"
#include "engine/device/Device.h"
#include "engine/draw/Camera.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Canvas.h"

#include <algorithm>

void GameCamera::OnCreate() {
    Listen(Device::Get().OnScreenChanged, &GameCamera::Recalculate);
}

// Walls around the floor belong to the frame, so they need no room of their own.
void GameCamera::AdjustCameraToFitGrid(const LevelData& level) {
    std::vector<Cell> cells = level.FloorCells();
    for (const auto& dispenser : level.dispensers) cells.push_back(dispenser.position);
    _framed = BoxAround(CellBounds(cells));
    Recalculate();
}

void GameCamera::Recalculate() {
    if (!_framed || !_settings.camera) return;
    Camera& camera = *_settings.camera;
    const Bars bars = MeasureBars();
    const float freePart = std::max(1 - bars.top - bars.bottom, 0.01f);
    const glm::vec2 map = 2.0f * (_framed->half + _settings.padding);
    const float size =
        std::max({map.y / 2 / freePart, map.x / 2 / camera.Aspect(), _settings.minOrthographicSize});
    camera.SetOrthographicSize(size);
    const float upwards = size * (bars.top - bars.bottom);
    camera.Object().SetWorldPosition(
        glm::vec3(_framed->centre + glm::vec2(0, upwards), _settings.cameraBaseZ));
    if (_settings.debugLog) LogFit(bars, map);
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
        "  {} x {} cells around ({:.1f}, {:.1f}), padding {:.2f}: {:.2f} x {:.2f}",
        2 * _framed->half.x, 2 * _framed->half.y, _framed->centre.x, _framed->centre.y, _settings.padding,
        map.x, map.y);
    Log::Message(
        "[GameCamera] Zoom\n"
        "  screen {:.0f}x{:.0f}, aspect {:.3f}: by width {:.2f}, by height {:.2f}, at least {:.1f}\n"
        "  chosen {} {:.2f}; the map fills {:.1f}% of the width, {:.1f}% of the free height",
        screen.x, screen.y, aspect, byWidth, byHeight, _settings.minOrthographicSize,
        byWidth >= byHeight ? "WIDTH" : "HEIGHT", size, byWidth / size * 100, byHeight / size * 100);
    Log::Message(
        "[GameCamera] Centring\n"
        "  shift {:.3f}, camera ({:.2f}, {:.2f})",
        size * (bars.top - bars.bottom), place.x, place.y);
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
