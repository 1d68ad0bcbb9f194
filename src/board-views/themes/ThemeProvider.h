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

// All themes of one part of the board. The name is for the log.
template <class Theme>
struct ThemeLibrary {
    struct Item {
        std::string id;
        Theme theme;
    };

    std::string name;
    std::vector<Item> items;
};

// Chooses the theme of one part of the board: the one that somebody has asked for, else the configured one,
// else the default. It stays until the next OverrideTheme, and what stands on the board keeps its look.
template <class Theme>
class ThemeProvider {
public:
    // Without a configuration the default theme counts as configured.
    ThemeProvider(ThemeLibrary<Theme> library, std::unique_ptr<IConfigProvider<std::string>> config)
        : _library(std::move(library)), _config(std::move(config)) {}

    // The theme that is really used, once for each choice.
    Event<const std::string&> ThemeResolved;

    // An empty id brings back the configured theme.
    void OverrideTheme(std::string id) {
        _override = std::move(id);
        _current = nullptr;
    }

protected:
    // Null when not even the default theme exists. `kind` is for the log.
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

    const Item* Find(std::string_view id) const {
        const auto found = std::ranges::find(_library.items, id, &Item::id);
        return found == _library.items.end() ? nullptr : &*found;
    }

    ThemeLibrary<Theme> _library;
    std::unique_ptr<IConfigProvider<std::string>> _config;
    std::string _override;
    const Item* _current = nullptr;
};
