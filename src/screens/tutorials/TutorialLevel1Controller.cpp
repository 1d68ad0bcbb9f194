/*
 * Guides the player through the first level with a swinging hand, a row of dots and a tip in the
 * footer, all driven by game events. Loading the level at index 0 shows the hints and enlarges the
 * footer; loading any other hides them and restores it. The hints vanish while the tutorial piece
 * is dragged and return, starting from its new cell, if it is dropped before it is complete. The
 * start and the finish are reported to analytics.
 */
#include "screens/tutorials/TutorialLevel1Controller.h"

#include "ads-analytics/AnalyticsManager.h"
#include "board-views/pieces/PieceView.h"
#include "core-play/level/GameCamera.h"
#include "core-play/level/GameController.h"
#include "core-play/level/LevelSpawner.h"
#include "core-play/model/PieceModel.h"
#include "engine/container/Resolver.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/scene/ObjectTweens.h"
#include "engine/scene/SceneObject.h"
#include "ui-framework/kit/Kit.h"

constexpr int TutorialLevelIndex = 0, TutorialPieceId = 2;
constexpr Cell StartCell(1, 1), TargetCell(1, 4);
constexpr float GlideSeconds = 1.5f;
constexpr float HandSize = 1.4f;  // in cells
constexpr int Dots = 7;
constexpr float DotSize = 0.09f;
constexpr float TipUp = 468, TipHeight = 102, TipAway = 50;

namespace {

class TutorialLevel1Controller final : public Component {
public:
    struct Settings {
        Ref<GameController> game;
        Ref<GameCamera> camera;
        Ref<UIRect> footer;
        Ref<LevelSpawner> board;
        Ref<SceneObject> hint, marker, way;  // the tip, the hand, and the dots ahead of it
    };
    explicit TutorialLevel1Controller(Settings settings) : _settings(std::move(settings)) {}

    // The pointer is null until this runs, and the handlers use it unchecked, so injection has to
    // come before the first level is loaded.
    void Inject(Resolver& from) override { from.Fill(_analytics); }
    void OnCreate() override {
        Listen(_settings.game->OnLevelLoaded, &TutorialLevel1Controller::HandleLevelLoaded);
        Listen(_settings.game->OnPieceDragBegan, [this](PieceView& piece) {
            if (IsTutorialLevel() && piece.Id() == TutorialPieceId) ShowHints(false);
        });
        Listen(_settings.game->OnPieceDragEnded, &TutorialLevel1Controller::HandleDragEnded);
        Listen(_settings.game->OnLevelCompleted, [this] { ShowHints(false); });
        // Saved before any level can enlarge the footer, since MakeRoomForTip needs this size to
        // undo its change.
        _footerSize = _settings.footer->GetSettings().size;
        ShowHints(false);
    }

private:
    bool IsTutorialLevel() const { return _settings.game->CurrentIndex() == TutorialLevelIndex; }

    // Runs for every level, not just the first: the other levels need it to hide the hints and to
    // get the normal footer back.
    void HandleLevelLoaded(int index) {
        _isComplete = false;
        ShowHints(index == TutorialLevelIndex);
        MakeRoomForTip(index == TutorialLevelIndex);
        if (index != TutorialLevelIndex) return;
        PlayMarker(StartCell);
        _analytics->SendCustomEvent(AnalyticEvents::InitialTutorialStarted);
    }
    // Enlarges the footer: on short screens the tip would cover the board.
    void MakeRoomForTip(bool hasTip) {
        // With a tip the footer is 468 + 102 + 50 = 620 high: the offset of the tip, its height
        // and the space above it. The camera is recalculated after the change, so that it works
        // with the new size.
        _settings.footer->SetSize(hasTip ? glm::vec2(0, TipUp + TipHeight + TipAway) : _footerSize);
        _settings.camera->Recalculate();
    }
    // Starts at the piece's cell.
    void PlayMarker(Cell start) {
        // Both ends are moved by the same cell, so the way from (1, 1) to (1, 4) is drawn from (2,
        // 1) to (2, 4).
        const BoardContext& board = _settings.board->GetBoardContext();
        const glm::vec2 from(board.GridToWorld(start + Cell(1, 0))),
            to(board.GridToWorld(TargetCell + Cell(1, 0)));
        // Dividing by Dots - 1 puts the first dot on the start and the last on the target; the
        // fourth of the 7 is at 3/6, halfway. The way must have at least Dots children, which
        // AddFirstLevelTutorial creates.
        for (int i = 0; i < Dots; ++i)
            _settings.way->Child(i).SetWorldPosition(glm::mix(from, to, float(i) / float(Dots - 1)));
        SceneObject& marker = *_settings.marker;
        marker.SetWorldPosition(from);
        // The glide is endless, so the old one has to be stopped or two tweens would move the
        // marker at once. The new target is converted because MoveTo works in the parent's space,
        // while the cells are given in world space.
        _gliding.Kill();
        _gliding = MoveTo(marker, glm::vec2(marker.Parent()->ToLocal(to)), GlideSeconds)
                       .SetEase(Ease::InOutSine)
                       .SetLoops(Tween::Endless, Tween::Loop::Swing);
    }
    // A tutorial piece dropped too early restarts the hints from where it lies now, and nothing is
    // reported. Once it is complete, the hints and the glide end. Dropping another piece leaves
    // the hints as they are.
    void HandleDragEnded(PieceView& piece) {
        if (!IsTutorialLevel()) return;
        const bool isTutorialPiece = piece.Id() == TutorialPieceId;
        if (isTutorialPiece && !piece.IsComplete()) {
            PlayMarker(piece.GetModel()->Position());
            return ShowHints(true);
        }
        if (isTutorialPiece) {
            ShowHints(false);
            _gliding.Kill();
        }
        // Moving another piece first completes the tutorial, too.
        if (isTutorialPiece || !_isComplete)
            _analytics->SendCustomEvent(AnalyticEvents::InitialTutorialFinished);
        _isComplete = true;
    }
    void ShowHints(bool areShown) {
        for (const auto& part : {_settings.hint, _settings.marker, _settings.way}) part->SetActive(areShown);
    }

    Settings _settings;
    AnalyticsManager* _analytics = nullptr;
    glm::vec2 _footerSize{0};  // without a tip
    Tween _gliding;
    bool _isComplete = false;
};

}  // namespace

void AddFirstLevelTutorial(SceneObject& scene, SceneObject& footer, GameController& game, GameCamera& camera,
                           LevelSpawner& board) {
    // The controller sits on this parent, while ShowHints switches only the dots, the hand and the
    // tip. The controller's own object therefore stays active when the hints are hidden.
    SceneObject& tutorial = scene.AddChild("FirstLevelTutorial");
    SceneObject& way = tutorial.AddChild("Way");
    for (int i = 0; i < Dots; ++i)
        way.AddChild("Dot").Add<SpriteRenderer>(
            {.sprite = "hud/capsule", .size = glm::vec2(DotSize), .layer = SortingLayer::Front, .order = 0});
    SceneObject& marker = tutorial.AddChild("Hand");
    SceneObject& hand = marker.AddChild("Picture");
    hand.SetPosition(glm::vec2(0.28f, -0.42f));  // aligns the fingertip with the marker
    hand.Add<SpriteRenderer>(
        {.sprite = "hud/hint_hand", .size = glm::vec2(HandSize), .layer = SortingLayer::Front, .order = 1});

    // The tip belongs to the footer and not to the tutorial object, so the controller gets a
    // reference to it and switches it separately.
    SceneObject& tip = Kit::AddTip(footer, "tutorial.first_level", Kit::Bottom(TipUp, {800, TipHeight}));
    tutorial.Add<TutorialLevel1Controller>({.game = game,
                                            .camera = camera,
                                            .footer = *footer.Find<UIRect>(),
                                            .board = board,
                                            .hint = tip,
                                            .marker = marker,
                                            .way = way});
}
