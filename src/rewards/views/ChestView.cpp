/*
 * Builds a chest from six sprites that share one rect and switches between its closed and open
 * looks. AddChestView creates the parts closed and hands all but the body to ChestView, since the
 * body stays on show in both states. Open runs on unscaled time: the lock drops and fades while
 * the closed lid flattens, then the open parts take over and the open lid springs up. ShowClosed
 * undoes this and may interrupt it; ShowFull and ShowEmpty jump to the end.
 */
#include "rewards/views/ChestView.h"

#include "engine/scene/ObjectTweens.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/UITweens.h"
#include "ui-framework/kit/Kit.h"

#include <algorithm>
#include <array>

constexpr std::array<std::string_view, 8> Kinds = {"level",     "saga_1",    "saga_2",    "saga_3",
                                                   "mission_1", "mission_2", "mission_3", "season"};
// Comes to 0.53125. Every part has its pivot here, so scaling a lid's height squashes it towards
// this line and not towards its middle.
constexpr float Hinge = 1 - 120 / 256.0f;  // a part of the height, from below
constexpr float FlatLid = 0.35f, HalfLidSeconds = 0.06f;
constexpr float LockFall = 0.25f, LockSeconds = 0.3f;  // a part of the chest's width

bool ChestView::IsChest(std::string_view assetId) {
    return std::ranges::find(Kinds, assetId) != Kinds.end();
}

ChestView& AddChestView(SceneObject& parent, std::string_view kind, UIRect::Settings place) {
    SceneObject& chest = parent.AddChild("Chest");
    chest.Add<UIRect>(place);
    const auto add = [&](std::string_view part, bool isOpen) -> SceneObject& {
        // The treasure has one sprite for all kinds; the others depend on the kind, as in
        // "chests/saga_1_lid".
        const std::string sprite =
            part == "treasure" ? "chests/treasure" : fmt::format("chests/{}_{}", kind, part);
        SceneObject& made =
            Kit::AddIcon(chest, sprite, {.anchorMin{0}, .anchorMax{1}, .pivot{0.5f, Hinge}})->Object();
        made.SetName(std::string(part));
        made.SetActive(!isOpen);
        return made;
    };
    ChestView::Settings parts;
    parts.openLid = add("lid_open", true);
    parts.inside = add("inside", true);
    parts.treasure = add("treasure", true);
    add("body", false);
    parts.lid = add("lid", false);
    parts.lock = add("lock", false);
    return chest.Add<ChestView>(parts);
}

Task<> ChestView::Open(CancellationToken token) {
    UIRect& lock = *_settings.lock->Find<UIRect>();
    const float fall = Object().Find<UIRect>()->Size().x * LockFall;
    // Neither lock tween is awaited. They take 0.3 s while the two lid halves take 0.12 s
    // together, so Open completes with the lock still falling.
    MoveTo(lock, {0, -fall}, LockSeconds).SetEase(Ease::InQuad).Unscaled();
    FadeTo(*_settings.lock->Find<Image>(), 0, LockSeconds).Unscaled();
    co_await ScaleTo(*_settings.lid, {1, FlatLid}, HalfLidSeconds)
        .SetEase(Ease::InQuad)
        .Unscaled()
        .Wait(token);
    // The lids are swapped while flat, and the open one starts at the same flat scale, so the
    // change of sprite hardly shows.
    ShowOpen();
    _settings.openLid->SetScale({1, FlatLid});
    co_await ScaleTo(*_settings.openLid, glm::vec2(1), HalfLidSeconds)
        .SetEase(Ease::OutBack)
        .Unscaled()
        .Wait(token);
}

void ChestView::ShowOpen() {
    _settings.lid->SetActive(false);
    for (const auto& part : {_settings.openLid, _settings.inside, _settings.treasure}) part->SetActive(true);
}

void ChestView::ShowClosed() {
    const auto& [lid, lock, openLid, inside, treasure] = _settings;
    for (const auto& part : {openLid, inside, treasure}) part->SetActive(false);
    for (const auto& part : {lid, lock}) {
        // Running tweens have to end before the values are reset, or they would go on writing over
        // them. The lid's scale, the lock's position and its opacity are tweened on different
        // targets, so each target is cleared.
        Tween::KillAll(*part);
        part->SetActive(true);
    }
    lid->SetScale(1);
    Tween::KillAll(*lock->Find<UIRect>());
    lock->Find<UIRect>()->SetPosition({0, 0});
    Tween::KillAll(*lock->Find<Image>());
    lock->Find<Image>()->SetOpacity(1);
}

void ChestView::ShowFull() {
    ShowOpen();
    // ShowOpen leaves the lock alone because Open still animates it; without an animation it has
    // to be hidden here.
    _settings.lock->SetActive(false);
}

void ChestView::ShowEmpty() {
    ShowFull();
    _settings.treasure->SetActive(false);
}
