/*
 * Refuses unusable or ambiguous views when the catalog is built, so that later lookups by name
 * need no such checks.
 */
#include "ui-framework/navigation/ViewEntry.h"

#include <algorithm>
#include <stdexcept>

// An empty key finds nothing, so a request that names no variant can pass its key as it is.
const ViewVariant* ViewEntry::TryGetVariant(std::string_view key) const {
    const auto found = std::ranges::find(variants, key, &ViewVariant::key);
    return found != variants.end() && !key.empty() ? &*found : nullptr;
}

std::string ViewEntry::ToString() const {
    return fmt::format("{} ({}, layer {})", id, EnumName(kind), EnumName(layer));
}

NavigationCatalog::NavigationCatalog(std::vector<ViewEntry> entries) : _entries(std::move(entries)) {
    const auto isValid = [](const ViewVariant& variant) { return !variant.key.empty() && variant.view; };
    for (auto entry = _entries.begin(); entry != _entries.end(); ++entry) {
        if (entry->id.empty() || entry->variants.empty() || !std::ranges::all_of(entry->variants, isValid))
            throw std::logic_error("The view \"" + entry->id + "\" can't be shown");
        // Searches only the entries before this one and gets the current position back if none has
        // the id, so the second of two equal ids throws.
        if (std::ranges::find(_entries.begin(), entry, entry->id, &ViewEntry::id) != entry)
            throw std::logic_error("Several views are named \"" + entry->id + "\"");
    }
}

Result<const ViewEntry*, NavigationError> NavigationCatalog::Resolve(const std::string& id) const {
    using Found = Result<const ViewEntry*, NavigationError>;
    const auto found = std::ranges::find(_entries, id, &ViewEntry::id);
    if (found == _entries.end()) return Found::Failure({NavigationErrorCode::UnknownId, id});
    // The pointer leads into _entries, which no method changes later.
    return Found::Success(&*found);
}
