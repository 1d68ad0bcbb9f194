#pragma once

#include "framework/records/EnumNames.h"

#include <string>

#include <fmt/format.h>

// Why a request was refused. The values are those that logs and analytics know.
enum class NavigationErrorCode {
    UnknownId,
    KindMismatch,
    StaleNode,
    DuplicateIgnored,
    DepthLimitExceeded,
    UnknownLayer,
    ScopeBuildFailed = 7,
    PresenterMissing = 9,
    FlowStepFailed,
    Cancelled,
};
ENUM_NAMES(NavigationErrorCode, UnknownId, KindMismatch, StaleNode, DuplicateIgnored, DepthLimitExceeded,
           UnknownLayer, ScopeBuildFailed, PresenterMissing, FlowStepFailed, Cancelled)

struct NavigationError {
    NavigationErrorCode code{};
    std::string id;  // the view's, the layer's, or the failed step's name

    std::string ToString() const { return fmt::format("{} ('{}')", EnumName(code), id); }
};
