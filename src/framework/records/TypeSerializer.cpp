/*
 * Encodes records as tagged bytes and checks them while decoding. SerializeMembers walks a member
 * table and writes kind, tag and value of each member that belongs to the form, then EndStruct;
 * DeserializeMembers reads the same layout and skips what it can't place. Both build on the
 * writer's and reader's primitives, which must mirror each other byte for byte. The reader moves
 * one offset forward through the data, and nested values share a depth count. Invalid input ends
 * in a TaggedBinaryError.
 */
#include "framework/records/TypeSerializer.h"

#include <algorithm>
#include <bit>

namespace {

// The limits for elements and texts apply to writing as well as reading, so an oversized value
// already fails when it is written.
constexpr std::size_t MaxElements = 16384;
constexpr std::size_t LongestText = 64 << 20;
constexpr int DeepestNesting = 64;

std::string_view NameOf(WireKind kind) {
    switch (kind) {
        case WireKind::VarInt:
            return "VarInt";
        case WireKind::Float64:
            return "Float64";
        case WireKind::String:
            return "String";
        case WireKind::AbstractStruct:
            return "AbstractStruct";
        case WireKind::NullableStruct:
            return "NullableStruct";
        case WireKind::Struct:
            return "Struct";
        case WireKind::EndStruct:
            return "EndStruct";
        case WireKind::ValueCollection:
            return "ValueCollection";
        case WireKind::KeyValueCollection:
            return "KeyValueCollection";
    }
    // Reached for a number outside the enumeration, which damaged data can contain. Expect looks
    // for this answer and prints the number instead.
    return "?";
}

std::string InvalidCount(std::int64_t count) {
    return fmt::format(
        "Invalid value collection size {} (maximum allowed is {}). Collection size limit can be "
        "controlled with [MaxCollectionSize()].",
        count, MaxElements);
}

}  // namespace

// Writes seven bits per byte, lowest first, with the high bit set while more follow: 300 becomes
// 0xAC 0x02. Zero still takes one byte.
void TaggedBinaryWriter::Unsigned(std::uint64_t value) {
    for (; value >= 0x80; value >>= 7) Byte(static_cast<std::uint8_t>(value | 0x80));
    Byte(static_cast<std::uint8_t>(value));
}

void TaggedBinaryWriter::Signed(std::int64_t value) {
    // Zigzag encoding keeps small numbers of either sign short: 0, -1, 1, -2 become 0, 1, 2, 3.
    Unsigned((static_cast<std::uint64_t>(value) << 1) ^ static_cast<std::uint64_t>(value >> 63));
}

// Shifting fixes the order as lowest byte first, whatever the machine's own byte order.
void TaggedBinaryWriter::Double(double value) {
    const auto bits = std::bit_cast<std::uint64_t>(value);
    for (int shift = 0; shift < 64; shift += 8) Byte(static_cast<std::uint8_t>(bits >> shift));
}

void TaggedBinaryWriter::Text(std::string_view text) {
    if (text.size() > LongestText)
        throw TaggedBinaryError(fmt::format("A text of {} bytes is too long", text.size()));
    // The size counts bytes, not characters, and is signed because readers take -1 as no text.
    Signed(static_cast<std::int64_t>(text.size()));
    _bytes += text;
}

void TaggedBinaryWriter::Count(std::size_t count) {
    if (count > MaxElements) throw TaggedBinaryError(InvalidCount(static_cast<std::int64_t>(count)));
    Signed(static_cast<std::int64_t>(count));
}

void TaggedBinaryReader::Fail(std::string_view message) const {
    throw TaggedBinaryError(member.empty()
                                ? std::string(message)
                                : fmt::format("While reading {}.{}:\n{}", record, member, message));
}

// Compares with the bytes that remain, since _offset + size could overflow for a huge size. The
// result points into the input, so it must not outlive it.
std::string_view TaggedBinaryReader::Take(std::size_t size) {
    if (size > _bytes.size() - _offset)
        Fail(fmt::format("The data ends at offset {}, {} more bytes are needed", _bytes.size(),
                         size - (_bytes.size() - _offset)));
    const std::string_view taken = _bytes.substr(_offset, size);
    _offset += size;
    return taken;
}

std::uint8_t TaggedBinaryReader::Byte() {
    return static_cast<std::uint8_t>(Take(1).front());
}

std::uint64_t TaggedBinaryReader::Unsigned() {
    std::uint64_t value = 0;
    for (int shift = 0; shift < 64; shift += 7) {
        const std::uint64_t byte = Byte();
        // Nine bytes fill 63 bits, so a tenth may only add the value 1. A later byte of zero adds
        // nothing: 0x80 0x00 would be a second spelling of 0, and refusing it leaves one encoding
        // per number.
        if (shift == 63 && byte > 1) break;  // more than 64 bits
        if (shift > 0 && byte == 0) break;   // overlong encoding
        value |= (byte & 0x7F) << shift;
        if (byte < 0x80) return value;
    }
    Fail(fmt::format("Invalid variable-length integer before offset {}", _offset));
}

std::int64_t TaggedBinaryReader::Signed() {
    const std::uint64_t value = Unsigned();
    // Undoes the zigzag encoding: 3 gives 1 ^ -1, which is -2, and 4 gives 2 ^ 0, which is 2.
    return static_cast<std::int64_t>(value >> 1) ^ -static_cast<std::int64_t>(value & 1);
}

double TaggedBinaryReader::Double() {
    std::uint64_t bits = 0;
    int shift = 0;
    for (const char byte : Take(8)) {
        // The cast to an unsigned byte comes first, because a negative char would extend its sign
        // over the higher bits.
        bits |= std::uint64_t{static_cast<std::uint8_t>(byte)} << shift;
        shift += 8;
    }
    return std::bit_cast<double>(bits);
}

// Tells no text (-1) from an empty one (0). Other negative sizes are errors and are caught before
// the cast to an unsigned size.
std::optional<std::string_view> TaggedBinaryReader::Text() {
    const std::int64_t size = Signed();
    if (size == -1) return std::nullopt;
    if (size < 0 || static_cast<std::uint64_t>(size) > LongestText)
        Fail(fmt::format("Invalid text size {}", size));
    return Take(static_cast<std::size_t>(size));
}

std::optional<std::size_t> TaggedBinaryReader::Count() {
    const std::int64_t count = Signed();
    if (count == -1) return std::nullopt;
    if (count < 0 || count > static_cast<std::int64_t>(MaxElements)) Fail(InvalidCount(count));
    // No element is shorter than a byte.
    if (static_cast<std::size_t>(count) > _bytes.size() - _offset)
        Fail(fmt::format("A collection of {} elements is longer than the data", count));
    return static_cast<std::size_t>(count);
}

std::optional<TaggedBinaryReader::MemberHeader> TaggedBinaryReader::Member() {
    // Remembered before the kind is read, so that Skip can report where an unknown kind stands.
    const std::size_t offset = _offset;
    const WireKind kind = Kind();
    if (kind == WireKind::EndStruct) return std::nullopt;
    return MemberHeader{kind, Signed(), offset};
}

void TaggedBinaryReader::Expect(WireKind expected, WireKind found, std::string_view typeName) const {
    if (found == expected) return;
    const std::string_view name = NameOf(found);
    Fail(fmt::format("Unexpected WireType {} when reading value of type {} at offset {}, expected {}",
                     name == "?" ? std::to_string(static_cast<int>(found)) : std::string(name), typeName,
                     _offset, NameOf(expected)));
}

// Throws without Fail, which would blame the last member for bytes that follow the whole value.
void TaggedBinaryReader::ExpectEnd() const {
    if (_offset != _bytes.size())
        throw TaggedBinaryError(fmt::format("{} unexpected bytes after the value", _bytes.size() - _offset));
}

// Must consume exactly the bytes of one value, or everything after it would be misread. The level
// limits the recursion, as nested collections and records come back here.
void TaggedBinaryReader::Skip(WireKind kind, std::size_t kindOffset) {
    const NestingLevel level(depth);
    switch (kind) {
        case WireKind::VarInt:
            Unsigned();
            return;
        case WireKind::Float64:
            Take(8);
            return;
        case WireKind::String:
            Text();
            return;
        case WireKind::AbstractStruct:
            // The code 0 means that there is no value, so no members or EndStruct follow.
            if (Signed() != 0) SkipMembers();
            return;
        case WireKind::NullableStruct:
            if (Byte() != 0) SkipMembers();
            return;
        case WireKind::Struct:
            SkipMembers();
            return;
        case WireKind::ValueCollection:
            // The element kind is stored once, ahead of the elements. It follows a count of 0 too,
            // but not a count of -1, where the value ends at once.
            if (const auto count = Count()) {
                const std::size_t offset = _offset;
                const WireKind element = Kind();
                for (std::size_t i = 0; i < *count; ++i) Skip(element, offset);
            }
            return;
        case WireKind::KeyValueCollection:
            if (const auto count = Count()) {
                const std::size_t offset = _offset;
                const WireKind key = Kind();
                const WireKind value = Kind();
                for (std::size_t i = 0; i < *count; ++i) {
                    Skip(key, offset);
                    Skip(value, offset + 1);
                }
            }
            return;
        // Marks the end of a member list and is no value, so it fails like an unknown number.
        case WireKind::EndStruct:
            break;
    }
    Fail(fmt::format("Unknown wire type at offset {}: {}", kindOffset, static_cast<int>(kind)));
}

void TaggedBinaryReader::SkipMembers() {
    while (const auto header = Member()) Skip(header->kind, header->offset);
}

NestingLevel::NestingLevel(int& depth) : _depth(depth) {
    // Checked before counting up: if the constructor throws, no destructor runs that could restore
    // the count. 64 levels fit and the next one fails.
    if (depth >= DeepestNesting)
        throw TaggedBinaryError(fmt::format("Depth limit exceeded. Depth is at least {}.", DeepestNesting));
    ++depth;
}

namespace TypeSerializer {

// The record comes without its type, so the table must be the one made for it; the offsets are
// applied unchecked. A record with no members to write is just EndStruct.
void SerializeMembers(TaggedBinaryWriter& writer, const MemberTable& table, const void* record) {
    const NestingLevel level(writer.depth);
    for (const MemberEntry& member : table.members) {
        if (!writer.Writes(member.leftOutOf)) continue;
        writer.Kind(member.kind);
        writer.Signed(member.tag);
        member.write(writer, static_cast<const char*>(record) + member.offset);
    }
    writer.Kind(WireKind::EndStruct);
}

// Members may come in any order, and those that are missing keep the value the record had before
// the call.
void DeserializeMembers(TaggedBinaryReader& reader, const MemberTable& table, void* record) {
    const NestingLevel level(reader.depth);
    while (const auto header = reader.Member()) {
        const auto member = std::ranges::find(table.members, header->tag, &MemberEntry::tag);
        // A known member that is left out of this form is skipped even if the data contains it, so
        // the sender can't set it.
        if (member == table.members.end() || !reader.Reads(member->leftOutOf)) {
            reader.Skip(header->kind, header->offset);
            continue;
        }
        // Set before Expect, so that its error already names this member.
        reader.record = table.recordName;
        reader.member = member->name;
        reader.Expect(member->kind, header->kind, member->typeName);
        member->read(reader, static_cast<char*>(record) + member->offset);
    }
}

namespace {
constexpr std::int64_t TicksPerMillisecond = DateTime::TicksPerSecond / 1000;
// The milliseconds from tick 0 to the start of the last day of the year 9999, which bound both
// spans and dates.
constexpr std::int64_t CalendarMilliseconds = DateTime::Of(9999, 12, 31).Ticks() / TicksPerMillisecond;
}  // namespace

std::int64_t WireMilliseconds::ReadWithin(TaggedBinaryReader& reader, std::int64_t lowest,
                                          std::int64_t highest) {
    const std::int64_t read = Wire<WireMilliseconds>::Read(reader).milliseconds;
    // Checked while still in milliseconds, because the conversion to the finer ticks multiplies
    // and could overflow.
    if (read < lowest || read > highest) reader.Fail(fmt::format("{} ms are too many", read));
    return read;
}

void Wire<TimeSpan>::Write(TaggedBinaryWriter& writer, TimeSpan span) {
    // The division drops ticks below a whole millisecond, rounding toward zero for negative spans
    // as well.
    SerializeMembers(writer, WireMilliseconds{span.count() / TicksPerMillisecond});
}

TimeSpan Wire<TimeSpan>::Read(TaggedBinaryReader& reader) {
    // Limited, so that adding the span to a date can't overflow.
    return std::chrono::milliseconds(
        WireMilliseconds::ReadWithin(reader, -CalendarMilliseconds, CalendarMilliseconds));
}

void Wire<DateTime>::Write(TaggedBinaryWriter& writer, const DateTime& moment) {
    // 0 stands for an unset date, so the Unix epoch itself also reads back as unset.
    SerializeMembers(writer, WireMilliseconds{moment.IsSet() ? moment.ToUnixMilliseconds() : 0});
}

DateTime Wire<DateTime>::Read(TaggedBinaryReader& reader) {
    // Tick 0 in Unix time, a negative number. Adding the calendar's length gives the upper bound
    // on the same scale.
    constexpr std::int64_t first = -DateTime::UnixEpochTicks / TicksPerMillisecond;
    const std::int64_t milliseconds =
        WireMilliseconds::ReadWithin(reader, first, first + CalendarMilliseconds);
    return milliseconds == 0 ? DateTime() : DateTime::FromUnixMilliseconds(milliseconds);
}

}  // namespace TypeSerializer
