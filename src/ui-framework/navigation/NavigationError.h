#pragma once

#include "framework/records/EnumNames.h"

#include <string>

#include <fmt/format.h>

// Why a request was refused. Logs and analytics depend on the values.
enum class NavigationErrorCode {
    UnknownId,
    KindMismatch,
    StaleNode,
    DuplicateIgnored,
    DepthLimitExceeded,
    UnknownLayer,
    ViewCreationFailed,
    ScopeBuildFailed,
    NodeActivationFailed,
    PresenterMissing,
    FlowStepFailed,
    Cancelled,
};
ENUM_NAMES(NavigationErrorCode, UnknownId, KindMismatch, StaleNode, DuplicateIgnored, DepthLimitExceeded,
           UnknownLayer, ViewCreationFailed, ScopeBuildFailed, NodeActivationFailed, PresenterMissing,
           FlowStepFailed, Cancelled)

struct NavigationError {
    NavigationErrorCode code{};
    std::string id;  // of the view, the layer or the failed step

    std::string ToString() const { return fmt::format("{} ('{}')", EnumName(code), id); }
};
