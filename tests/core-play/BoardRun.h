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
#include "engine/device/Device.h"
#include "engine/draw/Camera.h"
#include "engine/ui/UITouches.h"
#include "screens/tutorials/FeatureTutorials.h"
#include "stage/Stage.h"

#include <fmt/format.h>

#include <stdexcept>

// The real game with a level of the test's own, and fingers that know the cells of the board.
class BoardRun {
public:
    // From the start of the program to the first level on the board.
    BoardRun() { Start(); }
    explicit BoardRun(std::string_view level) : BoardRun() { Load(level); }

    // Ends the program and starts it again.
    void Restart() {
        stage.Restart();
        Start();
    }
    void Load(std::string_view level) {
        controller->LoadLevel(LevelCodec::Decode(level));
        stage.Frame();
    }
    // What is shown before a level lets the board go by itself.
    void WaitForBoard() {
        for (int i = 0; i < 4; ++i) stage.Frame();
        stage.RunUntil([] { return !UITouches::IsOverUI(Device::Get().ScreenSize() / 2.0f); }, 10);
    }

    // In cells; whole numbers are the middles of cells.
    glm::vec2 ScreenPosition(glm::vec2 cell) const {
        const auto place = board->GetBoardContext().GridToWorld(cell + MiddleOfCell);
        return Camera::Main()->WorldToScreen(place);
    }
    void Press(glm::vec2 cell) {
        _finger = cell;
        stage.Press(ScreenPosition(cell));
    }
    // An odd number of frames: no step ends halfway between two cells.
    void MoveTo(glm::vec2 cell, int frames = 11) {
        const glm::vec2 from = std::exchange(_finger, cell);
        for (int i = 1; i <= frames; ++i)
            stage.Move(ScreenPosition(from + (cell - from) * (float(i) / float(frames))));
    }
    // From the middle of one cell over others, each way in a fifth of a second.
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

    Stage stage;
    GameController* controller = nullptr;
    LevelSpawner* board = nullptr;

private:
    // Somebody who knows all pieces: nothing is explained to him.
    void Start() {
        for (int type = 0; type <= int(FeatureTutorialType::DailyReward); ++type)
            FeatureTutorialSaves::MarkShown(FeatureTutorialType(type));
        for (const BoosterType type : AllBoosters) BoosterSaves::MarkCardShown(type);
        Scenes::Get().BuildApplication("Game", &ProjectLifetimeScope);
        stage.Play(BootScene(GameScene()));
        const bool hasBoard = stage.RunUntil([this] {
            board = Scenes::Get().Find<LevelSpawner>();
            return board && board->GetLevelModel();
        });
        if (!hasBoard) throw std::runtime_error("The game doesn't come to its first level");
        controller = Scenes::Get().Find<GameController>();
    }

    glm::vec2 _finger{0};
};
