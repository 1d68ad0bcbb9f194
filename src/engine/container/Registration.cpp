/*
 * Creates one service on demand, casts it to the types it answers to, and ends it in two steps,
 * Dispose() and later Free().
 */
#include "engine/container/Registration.h"

#include <fmt/format.h>

#include <algorithm>
#include <stdexcept>

bool Registration::AnswersTo(TypeKey kind) const {
    return std::any_of(_kinds.begin(), _kinds.end(), [kind](const Kind& each) { return each.key == kind; });
}

bool Registration::IsEntryPoint() const {
    // IDisposable isn't listed, so a service that implements nothing else stays lazy.
    for (const TypeKey phase : {KeyOf<IInitializable>(), KeyOf<IPostInitializable>(), KeyOf<IRouteHandler>(),
                                KeyOf<IStartable>(), KeyOf<IAsyncStartable>(), KeyOf<ITickable>()})
        if (AnswersTo(phase)) return true;
    return false;
}

void* Registration::As(TypeKey kind) const {
    // A base may lie at another address than the service, so each type has its own cast.
    if (_service)
        for (const Kind& each : _kinds)
            if (each.key == kind) return each.cast(_service);
    return nullptr;
}

void Registration::Create(Resolver& from) {
    // If A needs B and B needs A, the second request for A ends here, with B as the one asking.
    if (_isBeingMade)
        throw std::logic_error(fmt::format("{} and {} depend on each other", Resolver::Asking::Who(), *type));
    const Resolver::Asking asking{std::string(*type)};
    _isBeingMade = true;
    try {
        // Rounds up to whole units: if one has 16 bytes, 40 bytes take 39 / 16 + 1 = 3.
        if (size > 0)
            _memory =
                std::make_unique_for_overwrite<std::max_align_t[]>((size - 1) / sizeof(std::max_align_t) + 1);
        _service = make(_memory.get(), from);
        if (!_service) throw std::logic_error(fmt::format("The factory function of {} returned null", *type));
    } catch (...) {
        // Lets a later request try again.
        _isBeingMade = false;
        throw;
    }
    _isBeingMade = false;
}

void Registration::Dispose() {
    if (livesElsewhere) return;
    IDisposable* disposable = As<IDisposable>();
    if (!disposable && findDisposable) disposable = findDisposable(_service);
    if (disposable) disposable->Dispose();
}

void Registration::Free() {
    _service = nullptr;
    if (free) free(_memory.get());
}
