#pragma once

#include "app/GameScene.h"
#include "app/ProjectLifetimeScope.h"
#include "app/boot/BootScene.h"
#include "boosters/BoosterType.h"
#include "core-play/level/GameController.h"
#include "core-play/level/LevelSpawner.h"
#include "core-play/model/LevelCodec.h"
#include "core-play/model/LevelModel.h"
#include "core-play/model/PieceModel.h"
#include "engine/container/Container.h"
#include "engine/device/Device.h"
#include "engine/draw/Camera.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/UITouches.h"
#include "framework/texts/LocalText.h"
#include "screens/tutorials/FeatureTutorials.h"
#include "stage/Stage.h"
#include "ui-framework/navigation/Navigation.h"

#include <algorithm>
#include <functional>
#include <stdexcept>

// The real game with a custom level, controlled by touches in cell coordinates.
class BoardRun {
public:
    // Starts the game and runs it up to the first level.
    BoardRun() { Start(); }
    // Changes the services of the application.
    explicit BoardRun(Scope::Install changes) : _changes(std::move(changes)) { Start(); }
    // A new player, who is shown the tutorials.
    struct NewPlayer {};
    BoardRun(NewPlayer, Scope::Install changes) : _changes(std::move(changes)), _isNew(true) { Start(); }
    explicit BoardRun(std::string_view level) : BoardRun() { Load(level); }

    // Restarts the game, optionally with a deep link.
    void Restart(const std::string& link = {}) {
        stage.Restart();
        Device::Get().SetLaunchLink(link);
        Start();
    }
    void Kill() {
        stage.Kill();
        Start();
    }
    void Load(std::string_view level) {
        controller->LoadLevel(LevelCodec::Decode(level));
        stage.Frame();
    }
    // Waits until everything that is shown before a level has closed by itself.
    void WaitForBoard() {
        for (int i = 0; i < 4; ++i) stage.Frame();
        stage.RunUntil([] { return !UITouches::IsOverUI(Device::Get().ScreenSize() / 2.0f); }, 10);
    }

    // In cells. Whole numbers are the middles of cells.
    glm::vec2 ScreenPosition(glm::vec2 cell) const {
        const auto place = board->GetBoardContext().GridToWorld(cell + MiddleOfCell);
        return Camera::Main()->WorldToScreen(place);
    }
    void Press(glm::vec2 cell) {
        _finger = cell;
        stage.Press(ScreenPosition(cell));
    }
    // The number of frames is odd, so that no step ends halfway between two cells.
    void MoveTo(glm::vec2 cell, int frames = 11) {
        const glm::vec2 from = std::exchange(_finger, cell);
        for (int i = 1; i <= frames; ++i)
            stage.Move(ScreenPosition(from + (cell - from) * (float(i) / float(frames))));
    }
    // Drags from cell to cell, each time in a fifth of a second.
    void Drag(const std::vector<glm::vec2>& way) {
        Press(way.front());
        for (const glm::vec2 cell : way) MoveTo(cell);
        stage.Release();
    }

    std::shared_ptr<PieceModel> Piece(int id) const {
        for (const auto& piece : board->GetLevelModel()->Pieces())
            if (piece->Id() == id) return piece;
        return nullptr;
    }

    // Taps the topmost element with this text.
    bool TapText(std::string_view term) {
        Canvas::LayOutAll();
        const auto texts = Scenes::Get().FindAll<LocalText>();
        for (auto text = texts.rbegin(); text != texts.rend(); ++text) {
            if ((*text)->Term() != term) continue;
            stage.Tap((*text)->Object().Find<UIRect>()->ScreenPoint({0.5f, 0.5f}));
            stage.Run(0.5);
            return true;
        }
        return false;
    }
    bool IsOpen(std::string_view view) { return Scenes::Get().Services().Get<NavigationTree>().IsOpen(view); }
    bool WaitFor(std::string_view view, double seconds = 10) {
        return stage.RunUntil([&] { return IsOpen(view); }, seconds);
    }
    // Goes from a won level to the next one, by the shortest way.
    bool GoOnAfterWin(const std::function<void()>& atHome = {}) {
        if (!WaitFor("win")) return false;
        stage.Run(0.5);
        const auto won = board->GetLevelModel();
        TapText("win.next");
        stage.RunUntil([&] { return board->GetLevelModel() != won || IsOpen("home"); }, 5);
        if (board->GetLevelModel() != won) return true;
        if (atHome) atHome();
        return PlayFromHome();
    }
    // Claims all offers of the home screen until the Play button starts a level.
    bool PlayFromHome() {
        const auto before = board->GetLevelModel();
        for (int i = 0; i < 120 && board->GetLevelModel() == before; ++i) {
            stage.Run(0.25);
            for (const char* term : {"claim", "tap_to_open", "tap_to_continue", "rating.rate", "bonus.start",
                                     "bonus.continue", "gems.go", "home.play"})
                if (TapText(term)) break;
        }
        return board->GetLevelModel() != before;
    }
    // Closes the popups that home opens by itself, until this view or none is open.
    void ClosePopups(std::string_view until = "") {
        const auto isInTheWay = [](const NavigationNodeInfo& view) { return view.kind == ViewKind::Popup; };
        auto& views = Get<NavigationTree>();
        while (until.empty() || !IsOpen(until)) {
            const auto open = views.Snapshot();
            const auto popup = std::ranges::find_if(open, isInTheWay);
            if (popup == open.end()) return;
            views.OnCloseAsked(popup->node);
            stage.Run(1);
        }
    }
    template <class T>
    T& Get() {
        return Scenes::Get().Services().Get<T>();
    }
    void Open(const char* view) {
        Scenes::Get().Services().Get<Navigation>().OpenPopup(view);
        stage.Run(0.5);
    }

    Stage stage;
    GameController* controller = nullptr;
    LevelSpawner* board = nullptr;

private:
    void Start() {
        if (!_isNew) ExplainNothing();
        Scenes::Get().BuildApplication("Game", [this](ContainerBuilder& services) {
            ProjectLifetimeScope(services);
            if (_changes) _changes(services);
        });
        stage.Play(BootScene(GameScene()));
        const bool hasBoard = stage.RunUntil([this] {
            board = Scenes::Get().Find<LevelSpawner>();
            return board && board->GetLevelModel();
        });
        if (!hasBoard) throw std::runtime_error("The game doesn't come to its first level");
        controller = Scenes::Get().Find<GameController>();
    }
    static void ExplainNothing() {
        for (int type = 0; type <= int(FeatureTutorialType::DailyReward); ++type)
            FeatureTutorialSaveService::MarkShown(FeatureTutorialType(type));
        for (const BoosterType type : AllBoosters) {
            BoosterSaveService::MarkUnlockPopupShown(type);
            BoosterSaveService::MarkUseTutorialShown(type);
        }
    }

    Scope::Install _changes;
    bool _isNew = false;
    glm::vec2 _finger{0};
};
