#pragma once

// The points that a player gathers level by level. They stay on the device.
class WisdomService {
public:
    int WisdomPoints() const;
    void SetWisdomPoints(int points);
    void CleanUp();
    // Adds what a won level is worth, before the player sees it count. Returns the points as they were.
    int Gain(int wonLevel);

    // What a level is worth: more from level to level, with a little unevenness.
    static int GetWisdomIncrease(int level);
};
