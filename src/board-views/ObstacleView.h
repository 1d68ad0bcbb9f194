#pragma once

#include "board-views/themes/BoardSkin.h"
#include "core-play/model/Cell.h"
#include "engine/scene/Component.h"

#include <vector>

struct Box;

// The board's frame and the walls that merge with it, with their colliders.
class ObstacleView final : public Component {
public:
    struct Settings {
        BoardSkin skin;
    };
    explicit ObstacleView(Settings settings) : _skin(settings.skin) {}

    // To be called once. Adds walls on all cells that aren't `playable`, and around the grid. `playable`
    // includes the cells of dispensers.
    void EnforceRules(const CellSet& playable, int width, int height);

private:
    void AddFrame(const Box& floor);
    void AddWalls(const std::vector<Cell>& walls, const Box& floor);

    BoardSkin _skin;
};
