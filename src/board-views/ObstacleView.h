#pragma once

#include "board-views/themes/BoardSkin.h"
#include "core-play/model/Cell.h"
#include "engine/scene/Component.h"

#include <vector>

struct Box;

// All that is no floor: the frame of the board, and the walls that melt together with it. Nothing moves
// through them.
class ObstacleView final : public Component {
public:
    struct Settings {
        BoardSkin skin;
    };
    explicit ObstacleView(Settings settings) : _skin(settings.skin) {}

    // To be called once. Walls stand on every cell of the grid that isn't `playable`, and all around it.
    // Cells with dispensers are playable, too.
    void EnforceRules(const CellSet& playable, int width, int height);

private:
    void AddFrame(const Box& floor);
    void AddWalls(const std::vector<Cell>& walls, const Box& floor);

    BoardSkin _skin;
};
