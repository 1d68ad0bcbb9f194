#pragma once

// Splits a sound at a corner frequency, which may move while it runs.
class Filter {
public:
    struct Bands {
        double low, middle, high;
    };
    // `narrowness` 0.7 is flat; above it the middle band becomes narrower.
    Bands Next(double input, double cornerHertz, double narrowness = 0.707);

private:
    double _first = 0, _second = 0;
};
