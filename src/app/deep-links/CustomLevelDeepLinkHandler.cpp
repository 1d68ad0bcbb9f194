#include "app/deep-links/CustomLevelDeepLinkHandler.h"

#include "app/deep-links/DeepLinkCommand.h"
#include "core-play/level/GameController.h"
#include "core-play/model/LevelCodec.h"
#include "engine/container/Router.h"
#include "engine/core/Log.h"

#include <algorithm>

// A mistyped size must not keep the device busy for minutes.
constexpr int LongestSide = 100;

void CustomLevelDeepLinkHandler::MapRoutes(Routes& routes) {
    routes.Map(this, &CustomLevelDeepLinkHandler::OnDeepLinkCommand);
}

void CustomLevelDeepLinkHandler::OnDeepLinkCommand(const DeepLinkCommand& command) {
    const auto layout = command.TryGetParamValue("level_layout");
    if (!layout) return;
    auto level = _decoder.TryDecode(*layout);
    if (!level) return;
    if (std::min(level->width, level->height) < 1 || std::max(level->width, level->height) > LongestSide)
        Log::Error("[CustomLevel] A level of {} × {} cells can't be played.", level->width, level->height);
    else
        _gameController.LoadLevel(std::move(*level));
}
