#pragma once

// Derived types of an abstract record with their codes in the binary format, listed after their declaration:
//
//     template <>
//     struct TypeCodes<PlayerPrice> : TypeCodeList<TypeCode<1, CurrencyPrice>, TypeCode<2, RewardedAdPrice>>
//     {};
//
// Codes are stored in files and must never be reused for another type.
template <class Base>
struct TypeCodes;

template <int Code, class T>
struct TypeCode {
    static_assert(Code > 0, "0 means that there is no value");
    static constexpr int code = Code;
    using Type = T;
};

template <class... Codes>
struct TypeCodeList {
    template <class Visitor>
    static void ForEach(Visitor&& visit) {
        (visit(Codes{}), ...);
    }
};

template <class T>
concept AbstractRecord = requires {
    sizeof(TypeCodes<T>);
};
