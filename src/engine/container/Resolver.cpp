/*
 * Reports a required service that can't be found and names who asked for it, which is the top of a
 * stack of Asking objects linked through _outer.
 */
#include "engine/container/Resolver.h"

#include <fmt/format.h>

#include <stdexcept>
#include <utility>

static Resolver::Asking* innermost = nullptr;

Resolver::Asking::Asking(std::string who) : _who(std::move(who)), _outer(std::exchange(innermost, this)) {}
Resolver::Asking::~Asking() {
    // Relies on Asking objects ending in reverse order.
    innermost = _outer;
}
std::string Resolver::Asking::Who() {
    return innermost ? innermost->_who : "The code outside of all services";
}

void* Resolver::GetService(TypeKey kind) {
    if (void* service = FindService(kind)) return service;
    throw std::logic_error(
        fmt::format("{} needs {}, which neither the scope \"{}\" nor one above it has registered",
                    Asking::Who(), *kind, Name()));
}
