#pragma once

// Splits a sound at a corner frequency, which may change from sample to sample.
class Filter {
public:
    struct Bands {
        double low, middle, high;
    };
    // `narrowness` is the filter's Q: 0.7 is flat, higher values narrow the middle band.
    Bands Next(double input, double cornerHertz, double narrowness = 0.707);

private:
    double _first = 0, _second = 0;
};
