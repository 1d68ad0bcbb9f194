/*
 * Picks a text variant for a notification and remembers for each group which variants were shown.
 * Choose() counts the available variants and picks at random among the unused ones, while
 * MarkShown() uses one up. Choosing alone marks nothing, so a variant that was planned but never
 * shown stays available.
 */
#include "liveops/notifications/NotificationMessageResolver.h"

#include "engine/core/Random.h"
#include "framework/storage/StorageFactory.h"
#include "liveops/config/VantricLocalizationProvider.h"

#include <algorithm>

static std::string KeyOf(const std::string& group, int variant, std::string_view part) {
    return fmt::format("notif.{}.{}.{}", group, variant, part);
}

NotificationMessageResolver::NotificationMessageResolver(VantricLocalizationProvider& texts,
                                                         StorageFactory& storages)
    : _texts(texts), _shown(storages.Create("Notifications/notif_rotation", RotationState())) {}

std::optional<NotificationMessage> NotificationMessageResolver::Choose(const std::string& group,
                                                                       const std::vector<int>& planned) {
    // Counting stops at the first missing title: with titles 0, 1 and 3 the count is 2, and
    // variant 3 is never chosen.
    int count = 0;
    while (_texts.TryGetTranslation(KeyOf(group, count, "title"))) ++count;
    if (count == 0) return std::nullopt;
    const int variant = NextVariant(group, count, planned);
    NotificationMessage message{
        .title = _texts.TryGetTranslation(KeyOf(group, variant, "title")).value_or(""),
        .body = _texts.TryGetTranslation(KeyOf(group, variant, "body")).value_or(""),
        .variantIndex = variant};
    // A missing body is left empty. The message is given up only if its title is empty too.
    if (message.title.empty() && message.body.empty()) return std::nullopt;
    return message;
}

// Needs a count above zero, since otherwise no variant could ever be fresh and the loop would run
// out of entries to erase.
int NotificationMessageResolver::NextVariant(const std::string& group, int count,
                                             const std::vector<int>& planned) {
    RotationState state = _shown->Load();
    std::vector<int>& shown = state.rotations[group];
    // Starts a new rotation once all variants were shown, or if the group now has fewer variants
    // than were shown.
    if (int(shown.size()) >= count) {
        shown.clear();
        _shown->Save(state);
    }
    std::vector<int> used = shown;
    used.insert(used.end(), planned.begin(), planned.end());
    // Shown variants come before planned ones, so the front is the oldest use. With three
    // variants, shown 0, 1 and planned 2, 0, nothing is fresh until the first 0 and the 1 are
    // erased; then 1 is picked.
    for (;; used.erase(used.begin())) {  // once all were used, the oldest may be repeated
        std::vector<int> fresh;
        for (int variant = 0; variant < count; ++variant)
            if (std::ranges::find(used, variant) == used.end()) fresh.push_back(variant);
        if (!fresh.empty()) return Random::Get().Pick(fresh);
    }
}

void NotificationMessageResolver::MarkShown(const std::string& group, int variant) {
    RotationState state = _shown->Load();
    std::vector<int>& shown = state.rotations[group];
    // A duplicate would count towards the size that ends the rotation, and end it too early.
    if (std::ranges::find(shown, variant) != shown.end()) return;
    shown.push_back(variant);
    _shown->Save(std::move(state));
}
