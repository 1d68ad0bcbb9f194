#pragma once

#include "framework/records/Record.h"
#include "framework/storage/IStorage.h"

#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

class StorageFactory;
class VantricLocalizationProvider;

struct NotificationMessage {
    std::string title, body;
    int variantIndex = 0;

    RECORD(NotificationMessage, (title), (body), (variantIndex, "variant_index"))
};

// The variants of each group that were already shown in the current rotation.
struct RotationState {
    std::map<std::string, std::vector<int>> rotations;

    RECORD(RotationState, (rotations))
};

// The texts of notifications. Each group has several variants, "notif.GROUP.0.title" and so on, which are all
// shown before one is repeated.
class NotificationMessageResolver {
public:
    NotificationMessageResolver(VantricLocalizationProvider& texts, StorageFactory& storages);

    // None if the group has no texts in the player's language. `planned` are the variants of this group that
    // will be shown before, in this order.
    std::optional<NotificationMessage> Choose(const std::string& group, const std::vector<int>& planned = {});
    void MarkShown(const std::string& group, int variant);

private:
    int NextVariant(const std::string& group, int count, const std::vector<int>& planned);

    VantricLocalizationProvider& _texts;
    std::unique_ptr<IStorage<RotationState>> _shown;
};
