#pragma once

#include "engine/scene/Template.h"

Template CardBoxTemplate();
Template TowerTemplate();
