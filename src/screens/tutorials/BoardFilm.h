#pragma once

#include "core-play/model/Cell.h"
#include "engine/container/Container.h"
#include "engine/core/Task.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"

#include <vector>

class LevelSpawner;
class SubtreePicture;

// A small level and the moves played on it.
struct BoardScript {
    // Drags the piece at `from` in a straight line to `to`.
    struct Drag {
        Cell from, to;
    };
    const char* level;  // in the format of LevelCodec
    std::vector<Drag> drags;
};

// Demonstrates a board mechanic on a canvas in a loop. Runs a real board without input, sound or haptics, and
// without effect on the player's progress.
class BoardFilm final : public Component {
public:
    void Play(const BoardScript& script);

    void OnDestroy() override;
    void OnUpdate() override;

private:
    Task<> PlayAgainAndAgain(BoardScript script);
    Task<> PlayDrag(BoardScript::Drag drag);

    Scope::Owner _services;
    Ref<SceneObject> _stage, _hand;  // in the world, out of view of the cameras
    Ref<LevelSpawner> _board;
    Ref<SubtreePicture> _screen;
};
