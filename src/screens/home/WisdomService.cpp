/*
 * Keeps the wisdom points in the device preferences and calculates from the level number how many
 * a win brings.
 */
#include "screens/home/WisdomService.h"

#include "engine/device/Preferences.h"

#include <algorithm>
#include <cmath>

constexpr const char* Key = "wisdom_points";
constexpr int SmallestIncrease = 2;

int WisdomService::WisdomPoints() const {
    return Preferences::Get().GetCount(Key);
}

void WisdomService::SetWisdomPoints(int points) {
    Preferences::Get().SetInt(Key, points);
}

void WisdomService::CleanUp() {
    Preferences::Get().Delete(Key);
}

void WisdomService::Gain(int wonLevel) {
    SetWisdomPoints(WisdomPoints() + GetWisdomIncrease(wonLevel));
}

int WisdomService::PointsBefore(int wonLevel) const {
    // Reverses Gain, so it has to run after it with the same level. The floor covers a smaller
    // stored total, such as after CleanUp.
    return std::max(WisdomPoints() - GetWisdomIncrease(wonLevel), 0);
}

int WisdomService::GetWisdomIncrease(int level) {
    if (level < 2) return SmallestIncrease;
    // Level 21 gives 14.1, rounded to 14, then 3 less and 1 more: 12.
    int increase = int(std::nearbyint(float(level) * 0.6f + 1.5f));  // halves round to even
    if (level % 5 == 0) increase += 4;
    if (level % 7 == 0) increase -= 3;
    if (level % 3 == 0) increase += 1;
    return increase < 3 ? SmallestIncrease : increase;
}
