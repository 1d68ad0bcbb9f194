#pragma once

#include "SharedCode/Ids.h"
#include "framework/records/EnumNames.h"

#include <array>
#include <optional>

// The values are part of stored keys.
enum class BoosterType { Magnet, GrapplingHook, Blaster };
ENUM_NAMES(BoosterType, Magnet, GrapplingHook, Blaster)

inline constexpr std::array AllBoosters = {BoosterType::Magnet, BoosterType::GrapplingHook,
                                           BoosterType::Blaster};

// A booster's names in other systems. Its texts are the terms "booster.NAME.title", ".text" and ".hint".
struct BoosterIds {
    const char* analytics;
    FeatureId feature;
    CurrencyId charges;
    PriceId price;
    const char* term;
    const char* icon;
    // Analytics events.
    const char *clicked, *finished, *cancelled, *tutorialStarted, *tutorialFinished;
};
const BoosterIds& NamesOf(BoosterType type);
// The booster whose charges are held in this currency.
std::optional<BoosterType> TryGetBoosterType(const CurrencyId& charges);

// What is stored on the device about each booster.
namespace BoosterSaveService {
bool WasUnlockPopupShown(BoosterType type);
void MarkUnlockPopupShown(BoosterType type);
void ClearUnlockPopupShown(BoosterType type);
// Also true for players with charges from earlier versions of the game.
bool WereInitialChargesGranted(BoosterType type);
void MarkInitialChargesGranted(BoosterType type);
bool WasUseTutorialShown(BoosterType type);
void MarkUseTutorialShown(BoosterType type);
// Charges that an earlier version of the game has stored here.
bool HasLegacyCount(BoosterType type);
int LoadLegacyCount(BoosterType type);
void ResetAll();
}  // namespace BoosterSaveService
