/*
 * Declares the template for balls of one colour and theme.
 */
#pragma once

#include "board-views/themes/BoardSkin.h"
#include "core-play/model/ElementColor.h"
#include "engine/scene/Template.h"

Template BallTemplate(ElementColor color, const BoardSkin& skin);
