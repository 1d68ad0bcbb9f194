#pragma once

// Persistent wisdom points, earned with each won level.
class WisdomService {
public:
    int WisdomPoints() const;
    void SetWisdomPoints(int points);
    void CleanUp();
    // Adds the points for a won level. Returns the previous total, from which the display counts up.
    int Gain(int wonLevel);

    // Points for a level: they grow with its number, with small variations.
    static int GetWisdomIncrease(int level);
};
