#pragma once

#include "engine/core/Event.h"
#include "engine/core/Log.h"
#include "framework/config/IConfigProvider.h"

#include <algorithm>
#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

inline constexpr std::string_view DefaultTheme = "vector_crystal";

// All themes of one part of the board. The name only appears in logs.
template <class Theme>
struct ThemeLibrary {
    struct Item {
        std::string id;
        Theme theme;
    };

    std::string name;
    std::vector<Item> items;

    std::vector<std::string> GetLibraryItemIds() const {
        std::vector<std::string> ids;
        for (const Item& item : items) ids.push_back(item.id);
        return ids;
    }
};

// Selects the theme of one part of the board: the override, else the configured one, else the default. It is
// cached until the next OverrideTheme; existing views keep their look.
template <class Theme>
class ThemeProvider {
public:
    // Without `config` the default theme is used.
    ThemeProvider(ThemeLibrary<Theme> library, std::unique_ptr<IConfigProvider<std::string>> config)
        : _library(std::move(library)), _config(std::move(config)) {}

    // The theme that is actually used, once per selection.
    Event<const std::string&> ThemeResolved;

    // An empty id brings back the configured theme.
    void OverrideTheme(std::string id) {
        _override = std::move(id);
        _current = nullptr;
    }

protected:
    // Null when not even the default theme exists. `kind` only appears in logs.
    const Theme* TryGetTheme(std::string_view kind = "theme") {
        if (_current) return &_current->theme;
        const std::string wanted = WantedTheme();
        const Item* found = Find(wanted);
        if (!found) {
            Log::Warning("Cannot find {} {} in {}, falling back to {}", wanted, kind, _library.name,
                         DefaultTheme);
            found = Find(DefaultTheme);
        }
        if (!found) {
            Log::Error("Cannot find {} {} in {}", DefaultTheme, kind, _library.name);
            return nullptr;
        }
        _current = found;
        ThemeResolved(found->id);
        return &found->theme;
    }

private:
    using Item = typename ThemeLibrary<Theme>::Item;

    std::string WantedTheme() const {
        if (!_override.empty()) return _override;
        return _config ? _config->GetConfig() : std::string(DefaultTheme);
    }

    // Null also for a theme without content.
    const Item* Find(std::string_view id) const {
        const auto found = std::ranges::find(_library.items, id, &Item::id);
        return found == _library.items.end() || IsEmpty(found->theme) ? nullptr : &*found;
    }

    static bool IsEmpty(const Theme& theme) {
        if constexpr (requires { theme.empty(); })
            return theme.empty();
        else
            return !theme;
    }

    ThemeLibrary<Theme> _library;
    std::unique_ptr<IConfigProvider<std::string>> _config;
    std::string _override;
    const Item* _current = nullptr;
};
