/*
 * Declares the templates of the two dispensers, card box and tower.
 */
#pragma once

#include "board-views/themes/BoardSkin.h"
#include "engine/scene/Template.h"

Template CardBoxTemplate(const BoardSkin& skin);
Template TowerTemplate(const BoardSkin& skin);
