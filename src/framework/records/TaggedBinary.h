#pragma once

#include <stdexcept>
#include <string>
#include <string_view>

// Records in the binary form that device files, the game configuration and the backend's messages share. A
// member travels under its tag, so that data of an older or newer build still reads: unknown members are
// skipped, missing ones keep what the record's constructor gave them.
//
// What a member's type makes of it:
//     bool, integer, enumeration, double      the value
//     std::optional<std::string>              a text, or none
//     a StringId                              its text
//     TimeSpan                                whole milliseconds
//     a record                                the record itself
//     std::shared_ptr<const Record>           the record, or none
//     std::shared_ptr<const Base>             one of the kinds that TypeCodes<Base> lists, or none
//     std::optional<std::vector<…>>, <std::map<…>>
//
// The code that does it is in TaggedCodec.h. It is instantiated where the records live, not by those who use
// them.

// What the bytes are for. Each form leaves out the members marked for it.
enum class BinaryForm {
    SendOverNetwork = 1,
    ComputeChecksum = 2,
    Persisted = 4,
};

// Marks for RECORD: in which forms a member is neither written nor read.
struct ServerOnly {
    static constexpr int leftOutOf = int(BinaryForm::SendOverNetwork) | int(BinaryForm::ComputeChecksum);
};
struct NotChecksummed {
    static constexpr int leftOutOf = int(BinaryForm::ComputeChecksum);
};

// The bytes are damaged, or a value can't be written.
class TaggedBinaryError : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

// A value on its own, beginning with its kind: `ToTaggedBinary(std::shared_ptr<const UaInfo>(…), form)`.
template <class T>
std::string ToTaggedBinary(const T& value, BinaryForm form);

// Throws TaggedBinaryError unless the bytes are exactly one such value.
template <class T>
T FromTaggedBinary(std::string_view bytes, BinaryForm form);
