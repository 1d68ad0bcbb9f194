#pragma once

#include "framework/Result.h"

#include <string>

// Why an ad was not shown, or why it doesn't count.
struct ShowFailure {
    enum Code {
        TypeDisabled = 1,  // the format is off in this run
        CantBeShown,       // its view doesn't exist yet
        NotLoaded,
        FailedToShow,
        RewardAborted,  // closed before the reward was earned
        RestrictedByRule,
    };

    std::string placement;
    int code = 0;

    // The name used in logs and analytics.
    std::string ToString() const {
        static constexpr const char* reasons[] = {
            "unknown",           "ad_type_disabled",  "ad_cant_be_shown",     "ad_not_loaded",
            "ad_failed_to_show", "ad_reward_aborted", "ad_restricted_by_rule"};
        return reasons[code >= TypeDisabled && code <= RestrictedByRule ? code : 0];
    }
};

using CanShowResult = Result<ShowFailure>;

// An ad that was shown at this placement. For a rewarded ad it means that the reward is due.
struct ShownAd {
    std::string placement;
};
using AdShowResult = Result<ShownAd, ShowFailure>;
