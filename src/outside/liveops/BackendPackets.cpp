/*
 * Converts packets through a pointer to their base, so that a type code tells the reader which
 * packet to create.
 */
#include "outside/liveops/BackendPackets.h"

#include "framework/records/TypeSerializer.h"

std::string ToBytes(std::shared_ptr<const BackendPacket> packet) {
    return ToTaggedBinary(packet, BinaryForm::SendOverNetwork);
}

std::shared_ptr<const BackendPacket> PacketFrom(std::string_view bytes) {
    auto packet = FromTaggedBinary<std::shared_ptr<const BackendPacket>>(bytes, BinaryForm::SendOverNetwork);
    // VantricClient dereferences the result at once, so null has to stop here.
    if (!packet) throw TaggedBinaryError("The packet is empty");
    return packet;
}
