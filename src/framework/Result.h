#pragma once

#include "framework/records/EnumNames.h"

#include <concepts>
#include <stdexcept>
#include <string>
#include <string_view>
#include <utility>

#include <fmt/format.h>

template <class T>
concept WithText = requires(const T& value) {
    std::string(value.ToString());
};

// The text of an error or value as logs and analytics carry it: ToString(), a text itself, a number, or the
// name of an enumeration's value. Most errors are no more than such an enumeration of codes from 1 on.
template <class T>
std::string TextOf(const T& value) {
    if constexpr (WithText<T>)
        return value.ToString();
    else if constexpr (std::same_as<T, bool>)
        return value ? "True" : "False";
    else if constexpr (std::convertible_to<T, std::string_view>)
        return std::string(std::string_view(value));
    else if constexpr (std::is_arithmetic_v<T>)
        return fmt::format("{}", value);
    else if constexpr (NamedEnum<T>) {
        const std::string_view name = EnumName(value);
        return name.empty() ? fmt::format("Unknown error code: {}", int(value)) : std::string(name);
    } else
        return {};
}

// What an operation returns that can fail in daily life. Test it, then read Value or Error; reading the wrong
// side is a mistake of the caller and throws. One that was never made by either factory is a failure.
template <class TValue, class TError = void>
class Result {
public:
    Result() = default;

    static Result Success(TValue value) {
        Result result;
        result._value = std::move(value);
        result._isSuccess = true;
        return result;
    }
    static Result Failure(TError error) {
        Result result;
        result._error = std::move(error);
        return result;
    }

    bool IsSuccess() const { return _isSuccess; }
    bool IsFailure() const { return !_isSuccess; }
    explicit operator bool() const { return _isSuccess; }

    const TValue& Value() const& {
        if (!_isSuccess) throw std::logic_error("Cannot access value of failed result");
        return _value;
    }
    TValue Value() && {
        if (!_isSuccess) throw std::logic_error("Cannot access value of failed result");
        return std::move(_value);
    }
    const TError& Error() const {
        if (_isSuccess) throw std::logic_error("Cannot access error of successful result");
        return _error;
    }
    std::string ToString() const { return _isSuccess ? TextOf(_value) : TextOf(_error); }

private:
    TValue _value{};
    TError _error{};
    bool _isSuccess = false;
};

// The form without a value: it succeeded, or it failed with an error.
template <class TError>
class Result<TError, void> {
public:
    Result() = default;

    static Result Success() { return Result(Result<bool, TError>::Success(true)); }
    static Result Failure(TError error) { return Result(Result<bool, TError>::Failure(std::move(error))); }

    bool IsSuccess() const { return _inner.IsSuccess(); }
    bool IsFailure() const { return _inner.IsFailure(); }
    explicit operator bool() const { return _inner.IsSuccess(); }
    const TError& Error() const { return _inner.Error(); }
    std::string ToString() const { return _inner.ToString(); }

private:
    explicit Result(Result<bool, TError> inner) : _inner(std::move(inner)) {}

    Result<bool, TError> _inner;
};
