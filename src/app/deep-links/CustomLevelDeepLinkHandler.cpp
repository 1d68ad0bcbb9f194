/*
 * Loads the level carried by a link command's level_layout parameter. A missing or empty
 * parameter, or a layout that the decoder rejects, ends the handling before the game controller is
 * touched.
 */
#include "app/deep-links/CustomLevelDeepLinkHandler.h"

#include "app/deep-links/DeepLinkCommand.h"
#include "core-play/level/GameController.h"
#include "core-play/model/LevelCodec.h"
#include "engine/container/Router.h"

void CustomLevelDeepLinkHandler::MapRoutes(Routes& routes) {
    routes.Map(this, &CustomLevelDeepLinkHandler::OnDeepLinkCommand);
}

void CustomLevelDeepLinkHandler::OnDeepLinkCommand(const DeepLinkCommand& command) {
    const auto layout = command.TryGetParamValue("level_layout");
    if (!layout) return;
    if (auto level = _decoder.TryDecode(*layout)) _gameController.LoadLevel(std::move(*level));
}
