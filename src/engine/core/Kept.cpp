/*
 * Stores the memory that new Kept objects belong to, empty until a Memory sets it.
 */
#include "engine/core/Kept.h"

std::weak_ptr<void>& Kept::Memory::Current() {
    static std::weak_ptr<void> current;
    return current;
}
