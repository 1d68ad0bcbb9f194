#pragma once

#include <stdexcept>
#include <string>
#include <string_view>

// Binary format of records, shared by device files, the game configuration and backend messages. Members are
// tagged, so builds can read each other's data: they skip unknown members and keep defaults for missing ones.
//
// Encoding by member type:
//     bool, integer, enumeration, double      the value
//     std::optional<std::string>              a text, or none
//     a StringId                              its text
//     TimeSpan                                whole milliseconds
//     a record                                the record itself
//     std::shared_ptr<const Record>           the record, or none
//     std::shared_ptr<const Base>             one of the kinds that TypeCodes<Base> lists, or none
//     std::optional<std::vector<…>>, <std::map<…>>
//
// The implementation is in TypeSerializer.h; only the module that declares a record instantiates it.

// Purpose of the data. Each form omits the members marked for it.
enum class BinaryForm {
    SendOverNetwork = 1,
    ComputeChecksum = 2,
    Persisted = 4,
};

// RECORD attributes: the forms in which a member is neither written nor read.
struct ServerOnly {
    static constexpr int leftOutOf = int(BinaryForm::SendOverNetwork) | int(BinaryForm::ComputeChecksum);
};
struct NotChecksummed {
    static constexpr int leftOutOf = int(BinaryForm::ComputeChecksum);
};
struct Transient {
    static constexpr int leftOutOf = int(BinaryForm::Persisted);
};

// The bytes are damaged, or a value can't be written.
class TaggedBinaryError : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

// Encodes a single value, preceded by its kind: `ToTaggedBinary(std::shared_ptr<const UaInfo>(…), form)`.
template <class T>
std::string ToTaggedBinary(const T& value, BinaryForm form);

// Throws TaggedBinaryError unless the bytes are exactly one such value.
template <class T>
T FromTaggedBinary(std::string_view bytes, BinaryForm form);
