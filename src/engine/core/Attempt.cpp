/*
 * Lets the awaiting coroutine go on after a part fails; without its own handler, Cancelled would
 * be swallowed by the catch-all, too.
 */
#include "engine/core/Attempt.h"

#include "engine/core/Cancellation.h"
#include "engine/core/Guard.h"

Task<> Attempt(std::string who, Task<> part) {
    try {
        co_await part;
    } catch (const Cancelled&) {
        throw;
    } catch (...) {
        LogCaught(who);
    }
}
