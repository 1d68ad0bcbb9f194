/*
 * Darkens the board behind one booster's possible targets and lifts those targets above the
 * dimming. The constructor adds a transparent sheet, fades it in, and then marks pieces or raises
 * the ball layer, depending on the type. The destructor undoes both kinds of marking whatever the
 * type was. The fade-out outlasts the controller, so the sheet is destroyed when that tween
 * completes.
 */
#include "boosters/BoosterHighlightController.h"

#include "board-views/BallLayerController.h"
#include "board-views/pieces/PieceView.h"
#include "boosters/BoosterTargets.h"
#include "core-play/level/LevelSpawner.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/scene/SceneObject.h"
#include "ui-framework/kit/Tones.h"

constexpr int BelowAllTargets = -1000;
constexpr float Everywhere = 100;  // cells
constexpr float FadeSeconds = 0.15f;

static Tween FadeDim(SceneObject& dim, float opacity) {
    auto& renderer = *dim.Find<MeshRenderer>();
    return Tween::To([&renderer] { return renderer.Tint().a; },
                     [&renderer](float now) { renderer.SetOpacity(now); }, opacity, FadeSeconds)
        .LinkTo(renderer);
}

BoosterHighlightController::BoosterHighlightController(LevelSpawner& board, BoosterType type)
    : _board(board) {
    _dim = board.Object().AddChild("Dim");
    // A square from -100 to 100 on both axes, made of two triangles that share corners 0 and 2. It
    // starts at opacity 0, as FadeDim begins at the current value.
    _dim->Add<MeshRenderer>({.mesh = {.vertices = {{{-Everywhere, -Everywhere}},
                                                   {{Everywhere, -Everywhere}},
                                                   {{Everywhere, Everywhere}},
                                                   {{-Everywhere, Everywhere}}},
                                      .triangles = {0, 1, 2, 0, 2, 3}},
                             .tint = WithAlpha(Kit::Dim, 0),
                             .layer = SortingLayer::Highlight,
                             .order = BelowAllTargets});
    FadeDim(*_dim, Kit::DimOpacity);
    const auto highlight = [&board](bool (*isTarget)(const PieceModel&)) {
        for (PieceView* piece : board.ActivePieces())
            if (piece->GetModel() && isTarget(*piece->GetModel())) piece->SetTargeted(true);
    };
    switch (type) {
        case BoosterType::Magnet:
            highlight(&BoosterTargets::TakesBalls);
            break;
        case BoosterType::GrapplingHook:
            BallLayerController::Get().SetSortingLayerOnAll(SortingLayer::Highlight);
            break;
        case BoosterType::Blaster:
            highlight(&BoosterTargets::IsValidBlasterTarget);
            break;
    }
}

BoosterHighlightController::~BoosterHighlightController() {
    // Without a board there are no pieces left to reset.
    if (!_board) return;
    // The lambda holds its own reference to the sheet, since _dim is gone before the fade is over.
    if (_dim) FadeDim(*_dim, 0).OnComplete([dim = _dim] { dim->Destroy(); });
    BallLayerController::Get().SetSortingLayerOnAll(SortingLayer::Default);
    for (PieceView* piece : _board->ActivePieces()) piece->SetTargeted(false);
}
