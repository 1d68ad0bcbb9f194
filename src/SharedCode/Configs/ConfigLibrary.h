#pragma once

#include "framework/records/Record.h"

#include <memory>
#include <stdexcept>
#include <string>
#include <unordered_map>
#include <vector>

// RECORD attribute: every archive must contain this entry. Other missing entries keep their defaults.
struct InArchive {};

// Items of the game configuration in the order of their sheet, with a lookup by key, the first member of an
// item. A library that was never filled is unset, which differs from being empty.
template <class Info>
class ConfigLibrary {
public:
    using Item = std::shared_ptr<const Info>;
    using Items = std::vector<Item>;

    using Key = typename std::remove_cvref_t<decltype(std::get<0>(Info::Members()))>::ValueType;
    static const Key& KeyOf(const Info& item) { return std::get<0>(Info::Members()).Of(item); }

    ConfigLibrary() = default;
    // If several items have the same key, lookups return the first.
    explicit ConfigLibrary(Items items) : _items(std::move(items)), _isSet(true) {
        for (std::size_t i = 0; i < _items.size(); ++i) _byKey.emplace(KeyOf(*_items[i]).ToString(), i);
    }

    bool IsSet() const { return _isSet; }
    bool Contains(const Key& key) const { return _byKey.contains(key.ToString()); }
    // Null if there is no such item.
    Item Find(const Key& key) const {
        const auto found = _byKey.find(key.ToString());
        return found == _byKey.end() ? nullptr : _items[found->second];
    }
    // Throws when there is no such item.
    const Info& At(const Key& key) const {
        const auto found = _byKey.find(key.ToString());
        if (found == _byKey.end())
            throw std::out_of_range("The game configuration has no '" + key.ToString() + "'");
        return *_items[found->second];
    }

    std::size_t Size() const { return _items.size(); }
    auto begin() const { return _items.begin(); }
    auto end() const { return _items.end(); }

private:
    Items _items;
    std::unordered_map<std::string, std::size_t> _byKey;
    bool _isSet = false;
};
