/*
 * Chooses which variant of a view to show, and writes refused requests and fallbacks to the log.
 */
#include "ui-framework/navigation/ViewVariants.h"

#include "engine/core/Log.h"
#include "ui-framework/navigation/ViewEntry.h"

void LogNavigationDiagnostics::Report(const NavigationError& error) {
    // Both can result from tapping a button twice.
    const bool isEveryday =
        error.code == NavigationErrorCode::DuplicateIgnored || error.code == NavigationErrorCode::StaleNode;
    Log::Write(isEveryday ? Log::Level::Message : Log::Level::Error, "[Navigation] " + error.ToString());
}

void LogNavigationDiagnostics::VariantFallback(std::string_view viewId, std::string_view experimentKey,
                                               std::string_view reason) {
    Log::Warning("[Navigation] '{}' fell back to control for '{}': {}", viewId, experimentKey, reason);
}

const ViewVariant& ViewVariantSelector::Select(const ViewEntry& entry) const {
    // front() needs at least one variant, which the catalog guarantees for its entries.
    const ViewVariant& control = entry.variants.front();
    // Nothing is being tested here, so the default isn't reported as a fallback.
    if (!_keys || !entry.IsUnderTest()) return control;
    const std::optional<std::string> key = _keys->TryGetVariantKey(entry.experimentKey);
    const ViewVariant* const chosen = key ? entry.TryGetVariant(*key) : nullptr;
    if (chosen) return *chosen;
    // The reason tells apart a provider without a value from a key that none of the view's
    // variants has.
    _diagnostics.VariantFallback(entry.id, entry.experimentKey,
                                 key ? "unknown variant '" + *key + "'" : "no value for experiment key");
    return control;
}
