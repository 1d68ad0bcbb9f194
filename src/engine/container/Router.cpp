/*
 * Hands out the one router that all callers share, made on the first call.
 */
#include "engine/container/Router.h"

#include "engine/core/ProcessWide.h"

Router& Router::Get() {
    static ProcessWide<Router> router;
    return *router;
}
