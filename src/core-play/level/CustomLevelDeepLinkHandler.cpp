/*
 * Turns the "level_layout" parameter of a deep link into a level and hands it to the game
 * controller, bypassing the player's progression. A missing parameter or a layout that can't be
 * decoded ends the handling without a message here, and the current board stays.
 */
#include "core-play/level/CustomLevelDeepLinkHandler.h"

#include "app/deep-links/DeepLinkCommand.h"
#include "core-play/level/GameController.h"
#include "core-play/model/LevelCodec.h"
#include "engine/container/Router.h"
#include "engine/core/Log.h"

void CustomLevelDeepLinkHandler::MapRoutes(Routes& routes) {
    routes.Map(this, &CustomLevelDeepLinkHandler::OnDeepLinkCommand);
}

void CustomLevelDeepLinkHandler::OnDeepLinkCommand(const DeepLinkCommand& command) {
    const auto layout = command.TryGetParamValue("level_layout");
    if (!layout) return;
    auto level = _decoder.TryDecode(*layout);
    if (!level) return;
    if (level->width < 1 || level->height < 1)
        Log::Error("[CustomLevel] A level of {} × {} cells can't be played.", level->width, level->height);
    else
        _gameController.LoadLevel(std::move(*level));
}
