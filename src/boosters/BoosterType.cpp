/*
 * Holds the table of each booster's names in other systems and the marks that Preferences keeps
 * for each booster. A mark is the integer 1 under a key made of a prefix and the booster's number.
 * Readers and writers build that key in the same way, so they meet at the same entry. The currency
 * lookup searches the same table in the other direction.
 */
#include "boosters/BoosterType.h"

#include "ads-analytics/AnalyticEvents.h"
#include "engine/core/Log.h"
#include "engine/device/Preferences.h"
#include "liveops/features/FeatureIds.h"
#include "rewards/CurrencyIds.h"

// Prefixes of stored keys: after changing one, the entries already on a device are no longer
// found.
constexpr const char* CardShown = "booster_popup_shown_";
constexpr const char* InitialChargesGranted = "booster_initial_charges_granted_";
constexpr const char* UseTutorialShown = "booster_use_tutorial_shown_";
constexpr const char* LegacyCount = "booster_count_";

// The enum's value is the index, so the rows must keep the order of BoosterType; the assertion
// checks only their number.
const BoosterIds& NamesOf(BoosterType type) {
    using namespace AnalyticEvents;
    static const BoosterIds names[] = {
        {"magnet", FeatureIds::Magnet, CurrencyIds::Magnet, PriceId("booster_magnet_coins"), "booster.magnet",
         "boosters/icon_magnet", MagnetClicked.data(), MagnetFinished.data(), MagnetCancelled.data(),
         MagnetTutorialStarted.data(), MagnetTutorialFinished.data()},
        {"grapplinghook", FeatureIds::Hook, CurrencyIds::Hook, PriceId("booster_hook_coins"), "booster.hook",
         "boosters/icon_hook", HookClicked.data(), HookFinished.data(), HookCancelled.data(),
         HookTutorialStarted.data(), HookTutorialFinished.data()},
        {"blaster", FeatureIds::Blaster, CurrencyIds::Blaster, PriceId("booster_blaster_coins"),
         "booster.blaster", "boosters/icon_blaster", BlasterClicked.data(), BlasterFinished.data(),
         BlasterCancelled.data(), BlasterTutorialStarted.data(), BlasterTutorialFinished.data()},
    };
    static_assert(std::size(names) == AllBoosters.size(), "each booster has its names here");
    return names[std::size_t(type)];
}

// Gives nothing for a currency that holds no booster's charges.
std::optional<BoosterType> TryGetBoosterType(const CurrencyId& charges) {
    for (const BoosterType type : AllBoosters)
        if (NamesOf(type).charges == charges) return type;
    return std::nullopt;
}

// GrapplingHook has the value 1, so its card's mark is stored under "booster_popup_shown_1".
static std::string KeyOf(const char* prefix, BoosterType type) {
    return prefix + std::to_string(int(type));
}
static bool IsMarked(const char* prefix, BoosterType type) {
    return Preferences::Get().GetInt(KeyOf(prefix, type)) == 1;
}
static void Mark(const char* prefix, BoosterType type) {
    Preferences::Get().SetInt(KeyOf(prefix, type), 1);
}

bool BoosterSaveService::WasUnlockPopupShown(BoosterType type) {
    return IsMarked(CardShown, type);
}
void BoosterSaveService::MarkUnlockPopupShown(BoosterType type) {
    Mark(CardShown, type);
}
void BoosterSaveService::ClearUnlockPopupShown(BoosterType type) {
    Preferences::Get().Delete(KeyOf(CardShown, type));
}
bool BoosterSaveService::WereInitialChargesGranted(BoosterType type) {
    // The old key only has to exist: even a stored count of 0 means that the initial charges
    // aren't due again.
    return IsMarked(InitialChargesGranted, type) || HasLegacyCount(type);
}
void BoosterSaveService::MarkInitialChargesGranted(BoosterType type) {
    Mark(InitialChargesGranted, type);
}
bool BoosterSaveService::WasUseTutorialShown(BoosterType type) {
    return IsMarked(UseTutorialShown, type);
}
void BoosterSaveService::MarkUseTutorialShown(BoosterType type) {
    Mark(UseTutorialShown, type);
}
bool BoosterSaveService::HasLegacyCount(BoosterType type) {
    return Preferences::Get().Has(KeyOf(LegacyCount, type));
}
int BoosterSaveService::LoadLegacyCount(BoosterType type) {
    return Preferences::Get().GetCount(KeyOf(LegacyCount, type));
}
void BoosterSaveService::ResetAll() {
    // The old count has to go too, or WereInitialChargesGranted would stay true after the reset.
    // Charges held as currency aren't touched here.
    for (const BoosterType type : AllBoosters)
        for (const char* prefix : {CardShown, InitialChargesGranted, UseTutorialShown, LegacyCount})
            Preferences::Get().Delete(KeyOf(prefix, type));
    Log::Message("[BoosterSaveService] All booster data cleared.");
}
