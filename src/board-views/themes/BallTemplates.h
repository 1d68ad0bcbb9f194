#pragma once

#include "core-play/model/ElementColor.h"
#include "engine/scene/Template.h"

Template BallTemplate(ElementColor color);
