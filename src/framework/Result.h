/*
 * Carries either a value or an error out of an operation, together with a flag that tells which
 * side counts. Readers check the flag first, since the accessors throw for the wrong side. Both
 * forms turn their content into log text through TextOf, which picks a conversion at compile time.
 * The form without a value wraps the other one around a bool.
 */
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

// Text of a value or error for logs and analytics: its ToString(), the string itself, a number or an
// enumerator's name. Error enumerations start at 1.
template <class T>
std::string TextOf(const T& value) {
    // The order of the branches matters: a type's own ToString() wins over a conversion to
    // string_view, and bool has to come before the arithmetic types, because it is one of them and
    // fmt would print "true" instead of "True".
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
        // With errors numbered from 1, a default-constructed result holds error 0. If that has no
        // name, the text is "Unknown error code: 0".
        return name.empty() ? fmt::format("Unknown error code: {}", int(value)) : std::string(name);
    } else
        return {};
}

// Result of an operation that can fail in normal use. Reading the side that isn't set throws
// std::logic_error; a default-constructed result is a failure.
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
        // Chosen for temporaries and for std::move(result).Value(). The flag stays set afterwards,
        // so a second read doesn't throw but gets a moved-from value.
        return std::move(_value);
    }
    const TError& Error() const {
        if (_isSuccess) throw std::logic_error("Cannot access error of successful result");
        return _error;
    }
    std::string ToString() const { return _isSuccess ? TextOf(_value) : TextOf(_error); }

private:
    // Both sides exist at all times, so both types must be default-constructible.
    TValue _value{};
    TError _error{};
    bool _isSuccess = false;
};

// Result<TError>, for operations without a return value.
template <class TError>
class Result<TError, void> {
public:
    Result() = default;

    // The stored true only marks success, which is why ToString() gives "True" here and the
    // error's text after a failure.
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
