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

// The variants of each group that were shown since its last round began.
struct NotificationRotations {
    std::map<std::string, std::vector<int>> rotations;

    RECORD(NotificationRotations, (rotations))
};

// The words of notifications. A group has several variants, "notif.GROUP.0.title" and so on; all of them are
// shown before one comes again.
class NotificationMessages {
public:
    NotificationMessages(VantricLocalizationProvider& texts, StorageFactory& storages);

    // None when the group has no words in the player's language.
    std::optional<NotificationMessage> Choose(const std::string& group);
    void MarkShown(const std::string& group, int variant);

private:
    int NextVariant(const std::string& group, int count);

    VantricLocalizationProvider& _texts;
    std::unique_ptr<IStorage<NotificationRotations>> _shown;
};
