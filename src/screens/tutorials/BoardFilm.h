#pragma once

#include "core-play/model/Cell.h"
#include "engine/container/Container.h"
#include "engine/core/Task.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"

#include <vector>

class LevelSpawner;
class SubtreePicture;

// A small level and the way in which somebody plays it.
struct BoardScript {
    // The piece at one cell is dragged to the other, straight on.
    struct Drag {
        Cell from, to;
    };
    const char* level;  // as LevelCodec writes it
    std::vector<Drag> drags;
};

// Shows on a canvas how something on the board goes, again and again: the real board, on which nobody can
// play, that nobody hears, and that counts for nothing.
class BoardFilm final : public Component {
public:
    void Play(const BoardScript& script);

    void OnDestroy() override;
    void OnUpdate() override;

private:
    Task<> PlayAgainAndAgain(BoardScript script);
    Task<> PlayDrag(BoardScript::Drag drag);

    Scope::Owner _services;
    Ref<SceneObject> _stage, _hand;  // in the world, where no camera looks
    Ref<LevelSpawner> _board;
    Ref<SubtreePicture> _screen;
};
