#pragma once

#include <limits>
#include <string>

// How the ads of the test network behave. Without anybody's word there are none.
struct TestAds {
    static TestAds& Get();

    bool fills = false;
    bool displays = true;
    double loadSeconds = 0.5;
    double openSeconds = 0.2;     // from the call until one sees the ad
    double countdownSeconds = 5;  // after it a reward is earned, and an interstitial can be closed
    double closesAfterSeconds = std::numeric_limits<double>::infinity();  // by itself
    double expiresAfterSeconds = 4 * 3600;  // an ad that waits longer is replaced by a new one
    double revenue = 0.004;
    std::string countryCode = "DE";
};
