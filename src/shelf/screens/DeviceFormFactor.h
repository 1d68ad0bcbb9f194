/*
 * Sorts devices by the diagonal of the screen in inches and by the ratio of its longer to its
 * shorter side, so turning the device doesn't change the result.
 */
#pragma once

#include "engine/device/Device.h"

#include <glm/geometric.hpp>

#include <algorithm>

// The order counts: SplashscreenManager uses these values as indices.
enum class DeviceFormFactor { Phone, TallPhone, Tablet };

// Whether the screen's diagonal is that of a tablet, whatever its shape.
inline bool HasTabletSize() {
    constexpr float TabletInches = 6.5f;
    const Device& device = Device::Get();
    return glm::length(device.ScreenSize()) / device.DotsPerInch() >= TabletInches;
}

inline DeviceFormFactor GetDeviceFormFactor() {
    const glm::vec2 screen = Device::Get().ScreenSize();
    const float aspect = std::max(screen.x, screen.y) / std::min(screen.x, screen.y);
    // Size alone isn't enough: a large screen of 1920 x 1080 has a ratio of 1.78 and counts as a
    // Phone.
    if (HasTabletSize() && aspect < 1.6f) return DeviceFormFactor::Tablet;
    return aspect < 1.9f ? DeviceFormFactor::Phone : DeviceFormFactor::TallPhone;
}
