#pragma once

#include <limits>
#include <string>

// Configures the ads of the test network. By default there are none.
struct TestAds {
    static TestAds& Get();

    bool fills = false;
    bool displays = true;
    double loadSeconds = 0.5;
    double openSeconds = 0.2;     // from the call until the ad is visible
    double countdownSeconds = 5;  // until the reward is earned or an interstitial can be closed
    double closesAfterSeconds = std::numeric_limits<double>::infinity();  // automatically
    double expiresAfterSeconds = 4 * 3600;  // then a new ad replaces the loaded one
    double revenue = 0.004;
    std::string countryCode = "DE";
};
