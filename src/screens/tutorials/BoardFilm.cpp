/*
 * Plays scripted drags on a small real board far from the current one and shows it on the canvas
 * as a picture of that part of the scene. Play builds the muted services, the stage, the hand and
 * the screen once and starts an endless loop. Each round spawns the level anew, fades in, performs
 * the drags and fades down. PlayDrag moves hand and piece together and lets the piece absorb balls
 * on its way, while OnUpdate keeps the dispensers' gate running.
 */
#include "screens/tutorials/BoardFilm.h"

#include "board-views/BallLayerController.h"
#include "board-views/pieces/PieceView.h"
#include "core-play/board/PieceMotor2D.h"
#include "core-play/drag/DragSurroundings.h"
#include "core-play/drag/PieceAbsorption.h"
#include "core-play/level/LevelSpawner.h"
#include "core-play/model/DispenseGate.h"
#include "core-play/model/LevelCodec.h"
#include "core-play/model/LevelModel.h"
#include "core-play/model/PieceModel.h"
#include "engine/core/Clock.h"
#include "engine/core/Tween.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/draw/SubtreePicture.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Template.h"
#include "engine/ui/Canvas.h"
#include "framework/haptics/HapticsEffectPlayer.h"
#include "framework/haptics/NullHapticService.h"
#include "sound/AbsorbSoundPlayer.h"
#include "sound/AudioManager.h"
#include "sound/SoundSettings.h"

#include <algorithm>
#include <cmath>

// Away from the board of the current level.
constexpr glm::vec3 Away{100, 0, 0};
constexpr float CellSize = 152;  // in canvas units
constexpr float FirstPause = 0.8f, PauseAfterDrag = 0.7f, LastPause = 0.6f;
constexpr float ShortestDrag = 0.3f, SecondsForACell = 0.2f, FadeSeconds = 0.15f;
constexpr float Faded = 0.6f;  // between two showings; the board must not seem to blink
constexpr float HandSize = 0.9f;
constexpr glm::vec2 HandPlace{0.28f, -0.42f};  // aligns the fingertip with the dragged point

namespace {

// Reports sound as disabled to the film's own AudioManager.
struct NoSound final : SoundService {
    bool IsEnabled() const override { return false; }
};

}  // namespace

void BoardFilm::Play(const BoardScript& script) {
    Scenes& scenes = Scenes::Get();
    // A scope below the scene's: the board gets the silent services registered here, and the
    // current level keeps its own.
    _services = Scope::Build("BoardFilm", &scenes.Services().Get<Scope>(), [](ContainerBuilder& services) {
        services.Add<NoSound>().As<SoundService>();
        services.Add<AudioManager>();
        services.Add<AbsorbSoundPlayer>();
        services.Add<NullHapticService>().As<IHapticsService>();
        services.Add<HapticsEffectPlayer>();
    });
    _stage = scenes.Root().AddChild("BoardFilm");
    _board = Instantiate<LevelSpawner>(
        {"Board", [](SceneObject& root) { root.Add<LevelSpawner>({.isPlayed = false}); }}, *_stage,
        {.services = _services.get()});
    _hand = _stage->AddChild("Hand");
    SceneObject& picture = _hand->AddChild("Picture");
    picture.SetPosition(HandPlace);
    picture.Add<SpriteRenderer>(
        {.sprite = "hud/hint_hand", .size = glm::vec2(HandSize), .layer = SortingLayer::Front});
    // Half a cell has whole pixels, or thin lines show where tiles meet.
    const float pixelsPerCell = 2 * std::round(CellSize * Canvas::Scale() / 2);
    // Converts the rounded size back to canvas units. At a canvas scale of 0.7, 152 * 0.7 / 2 =
    // 53.2 becomes 53, so a cell has 106 pixels and is 151.4 units wide.
    Object().SetScale(pixelsPerCell / Canvas::Scale());
    _screen = Object().AddChild("Screen").Add<SubtreePicture>(
        {.root = _stage, .pixelsPerUnit = pixelsPerCell, .layer = SortingLayer::OnCanvas});
    PlayAgainAndAgain(script).Forget();
}

// The script is taken by value, because the coroutine outlives the call of Play and a reference
// could dangle.
Task<> BoardFilm::PlayAgainAndAgain(BoardScript script) {
    const LevelData level = LevelCodec::Decode(script.level);
    const BoardContext place(level.width, level.height, 1, Away);
    const glm::vec2 middle(place.GridToWorld(glm::vec2(level.width, level.height) / 2.0f - glm::vec2(0, 1)));
    // Moves the picture back by the board's distance from the world's origin, so that the middle
    // of the board lies on this object.
    _screen->Object().SetPosition(-middle);
    const auto fadeTo = [this](float opacity) {
        return Tween::To([screen = _screen] { return screen->Opacity(); },
                         [screen = _screen](float part) { screen->SetOpacity(part); }, opacity, FadeSeconds)
            .LinkTo(*this)
            .Wait(Token());
    };
    while (true) {
        _hand->SetActive(false);
        _board->SpawnFromLevel(level, place);
        // Subscribes again in every round, as the level model is fetched after the spawn. The
        // variable keeps the subscription until the round ends.
        const Subscription serving = _board->GetLevelModel()->OnBallDispensed.Subscribe(
            [this](const auto& piece, const auto& dispenser, Cell, const BallConfig& ball) {
                PieceAbsorption::Serve(*_board, *piece, *dispenser, ball);
            });
        co_await fadeTo(1);
        co_await Seconds(FirstPause, Token());
        for (const auto& drag : script.drags) {
            co_await PlayDrag(drag);
            co_await Seconds(PauseAfterDrag, Token());
        }
        co_await Seconds(LastPause, Token());
        // The next round replaces the board at this opacity, which softens the jump back to the
        // start.
        co_await fadeTo(Faded);
    }
}

Task<> BoardFilm::PlayDrag(BoardScript::Drag drag) {
    const auto pieces = _board->ActivePieces();
    // Footprint cells are relative to the piece's position. For a piece at 0,1 and a drag from 1,1
    // the offset 1,0 is looked up, so a drag may start at any cell of a piece.
    const auto found = std::ranges::find_if(pieces, [&](const PieceView* view) {
        const auto& piece = view->GetModel();
        return piece && std::ranges::count(piece->Footprint(), drag.from - piece->Position()) > 0;
    });
    // A drag that starts at an empty cell is skipped, and the film goes on with the next one.
    if (found == pieces.end()) co_return;
    const Ref<PieceView> view(**found);
    const auto piece = view->GetModel();
    const BoardContext& board = _board->GetBoardContext();
    const glm::vec2 start = glm::vec2(board.GridToWorld(drag.from)) + MiddleOfCell, way(drag.to - drag.from);

    // False once the piece is full.
    const auto isThere = [&] { return view && view->GetModel() == piece; };
    // Called by the tween with the covered part of the way, 0 to 1. The hand finishes its way even
    // if the piece is gone by then.
    const auto moveTo = [&](float part) {
        const glm::vec2 finger = start + way * part;
        _hand->SetWorldPosition(finger);
        if (!isThere()) return;
        view->Motor().ContinueDrag(finger, Clock::Get().DeltaTime());
        // One frame may take several steps. The model's position is updated and balls are absorbed
        // after each of them, so that no cell on the way is missed. Absorbing can remove the
        // piece, hence the check before every step.
        for (bool isOnItsWay = true; isOnItsWay && isThere();) {
            BallLayerController::Get().AssignLayersForDrag(*piece);
            isOnItsWay = view->Motor().Step();
            const Cell cell = view->Motor().GetCurrentCandidateCell();
            if (cell != piece->Position()) piece->SetPosition(cell);
            PieceAbsorption(*_board, *view).TryAbsorbBalls();
        }
        BallLayerController::Get().ResetLayers();
    };
    DragSurroundings(*_board, piece).OpenGates();
    _hand->SetActive(true);
    view->Motor().SetCellValidator(
        [level = _board->GetLevelModel(), piece](Cell anchor) { return level->CanRestAt(*piece, anchor); });
    view->Motor().BeginDrag(start);
    view->SetHeld(true);
    // A drag over two cells takes 0.3 + 2 * 0.2 = 0.7 seconds.
    co_await Tween::Between(0, 1, ShortestDrag + SecondsForACell * glm::length(way), moveTo)
        .SetEase(Ease::InOutSine)
        .LinkTo(*this)
        .Wait(Token());
    // A piece that filled up on the way has no drag left to end.
    if (isThere()) {
        piece->SetPosition(view->Motor().EndDrag());
        view->SetHeld(false);
    }
    _hand->SetActive(false);
}

void BoardFilm::OnUpdate() {
    // There is no board before Play and no model before the first spawn.
    if (_board && _board->GetLevelModel()) _board->GetLevelModel()->DispenseGate()->Tick(Clock::Get().Time());
}

void BoardFilm::OnDestroy() {
    // The stage hangs on the scene's root and not on this object, so it has to be destroyed
    // separately. It is null if Play was not called, as on cards with a picture.
    if (_stage) _stage->Destroy();
}
