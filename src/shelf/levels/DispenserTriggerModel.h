#pragma once

#include "core-play/model/Cell.h"

#include <memory>

class DispenserModel;

// A cell on which a dispenser serves pieces.
struct DispenserTriggerModel {
    Cell cell{0};
    std::shared_ptr<DispenserModel> dispenser;
};
