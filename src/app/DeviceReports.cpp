/*
 * Connects device and frame events to the lifecycle and the backend; the callbacks capture this
 * object, so Dispose must end them before it goes away.
 */
#include "app/DeviceReports.h"

#include "engine/device/Device.h"
#include "engine/loop/FrameLoop.h"
#include "framework/app/ApplicationLifecycle.h"
#include "outside/liveops/VantricClient.h"

void DeviceReports::Initialize() {
    Device& device = Device::Get();
    Listen(device.OnPaused, [this](bool isPaused) { _lifecycle.SetPaused(isPaused); });
    Listen(device.OnFocused, [this](bool hasFocus) { _lifecycle.SetFocus(hasFocus); });
    Listen(FrameLoop::Get().OnDelivery, [this] { _backend.Deliver(); });
}
