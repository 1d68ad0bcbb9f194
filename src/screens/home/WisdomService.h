#pragma once

// Persistent wisdom points, earned with each won level.
class WisdomService {
public:
    int WisdomPoints() const;
    void SetWisdomPoints(int points);
    void CleanUp();
    // Adds the points for a won level.
    void Gain(int wonLevel);
    // The total before the last win, from which displays count up.
    int PointsBefore(int wonLevel) const;

    // Points for a level: they grow with its number, with small variations.
    static int GetWisdomIncrease(int level);
};
