#pragma once

#include "SharedCode/Ids.h"
#include "framework/records/EnumNames.h"

#include <array>

// The numbers stand in stored keys.
enum class BoosterType { Magnet, GrapplingHook, Blaster };
ENUM_NAMES(BoosterType, Magnet, GrapplingHook, Blaster)

inline constexpr std::array AllBoosters = {BoosterType::Magnet, BoosterType::GrapplingHook,
                                           BoosterType::Blaster};

// What a booster is called elsewhere. Its texts are the terms "booster.NAME.title", ".text" and ".hint".
struct BoosterNames {
    const char* analytics;
    FeatureId feature;
    CurrencyId charges;
    PriceId price;
    const char* term;
    const char* icon;
    // Events.
    const char *clicked, *finished, *cancelled, *tutorialStarted, *tutorialFinished;
};
const BoosterNames& NamesOf(BoosterType type);

// What this device remembers of each booster.
namespace BoosterSaves {
bool WasCardShown(BoosterType type);
void MarkCardShown(BoosterType type);
// Also for those who have charges from earlier versions of the game.
bool WereInitialChargesGranted(BoosterType type);
void MarkInitialChargesGranted(BoosterType type);
bool WasUseTutorialShown(BoosterType type);
void MarkUseTutorialShown(BoosterType type);
void ResetAll();
}  // namespace BoosterSaves
