/*
 * Lets developer tools look into the navigation of the running scene and send it requests.
 * InspectedNavigation sets the inspector's pointer to itself when its scene starts and clears it
 * at the end, so each access checks the pointer first. Pinned variants live in the preferences,
 * apart from the scene.
 */
#include "ui-framework/navigation/NavigationInspector.h"

#include "engine/device/Preferences.h"
#include "ui-framework/navigation/Navigation.h"

// Stored pins are found only by this exact text; after a change they would be ignored.
static std::string PinKey(const std::string& viewId) {
    return "tarrowick.navigation.pinned_variant." + viewId;
}

std::vector<NavigationNodeInfo> NavigationInspector::Snapshot() const {
    return _running ? _running->tree.Snapshot() : std::vector<NavigationNodeInfo>();
}

const std::vector<ViewEntry>& NavigationInspector::Entries() const {
    // Static, because the caller gets a reference that must outlive this call.
    static const std::vector<ViewEntry> none;
    return _running ? _running->catalog.Entries() : none;
}

const ViewEntry* NavigationInspector::FindEntry(const std::string& id) const {
    if (!_running) return nullptr;
    const auto found = _running->catalog.Resolve(id);
    return found ? found.Value() : nullptr;
}

void NavigationInspector::Open(const std::string& id, std::optional<NodeHandle> parent,
                               std::string variantKey) {
    if (!_running) return;
    // A key from the caller wins over the pinned one. With neither, it stays empty.
    if (variantKey.empty()) variantKey = TryGetPinnedVariant(id).value_or("");
    const ViewEntry* const entry = FindEntry(id);
    NavigationRequest request{
        .kind = NavigationRequestKind::Screen, .id = id, .variantKey = std::move(variantKey)};
    // An unknown id has no entry and is still sent, as a request for a screen.
    if (entry && entry->kind == ViewKind::Popup) {
        request.kind = NavigationRequestKind::Popup;
        request.origin =
            parent ? *parent : _running->tree.TryGetActiveScreen().value_or(NavigationTree::Root);
    }
    _running->dispatcher.Enqueue(std::move(request));
}

void NavigationInspector::PinVariant(const std::string& id, const std::string& key) {
    const ViewEntry* const entry = FindEntry(id);
    // A key that the view doesn't have is dropped and leaves an earlier pin in place.
    if (entry && entry->TryGetVariant(key)) Preferences::Get().SetText(PinKey(id), key);
}

void NavigationInspector::UnpinVariant(const std::string& id) {
    Preferences::Get().Delete(PinKey(id));
}

std::optional<std::string> NavigationInspector::TryGetPinnedVariant(const std::string& id) const {
    const ViewEntry* const entry = FindEntry(id);
    std::string key = Preferences::Get().GetText(PinKey(id));
    // The stored key is checked again, as the variant may have gone since it was pinned. Without a
    // running scene there is no entry, so no pin is reported, though it stays stored.
    return entry && entry->TryGetVariant(key) ? std::optional(std::move(key)) : std::nullopt;
}

void InspectedNavigation::Initialize() {
    // Replaces the navigation of an earlier scene, even if that one hasn't been disposed of yet.
    if (_inspector) _inspector->_running = this;
}

// The next scene may already have registered itself.
void InspectedNavigation::Dispose() {
    if (_inspector && _inspector->_running == this) _inspector->_running = nullptr;
}
