#pragma once

#include <compare>
#include <concepts>
#include <functional>
#include <string>
#include <string_view>
#include <utility>

// A strongly typed string id, so that a currency id can't be passed as a level id. An empty string is no id.
//
//     struct CurrencyId : StringId<CurrencyId> {
//         using StringId::StringId;
//     };
template <class Self>
class StringId {
public:
    using IdType = Self;

    StringId() = default;
    explicit StringId(std::string text) : _text(std::move(text)) {}
    explicit StringId(std::string_view text) : _text(text) {}
    explicit StringId(const char* text) : _text(text) {}

    const std::string& ToString() const { return _text; }
    explicit operator bool() const { return !_text.empty(); }

    friend bool operator==(const Self& one, const Self& other) { return one.ToString() == other.ToString(); }
    friend std::strong_ordering operator<=>(const Self& one, const Self& other) {
        return one.ToString() <=> other.ToString();
    }

private:
    std::string _text;
};

template <class T>
concept StringIdType = std::same_as<typename T::IdType, T>;

template <StringIdType T>
struct std::hash<T> {
    std::size_t operator()(const T& id) const noexcept { return std::hash<std::string>()(id.ToString()); }
};
