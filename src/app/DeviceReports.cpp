#include "app/DeviceReports.h"

#include "engine/device/Device.h"
#include "engine/loop/FrameLoop.h"
#include "framework/app/ApplicationLifecycle.h"
#include "outside/liveops/VantricClient.h"

void DeviceReports::Initialize() {
    Device& device = Device::Get();
    _listening.push_back(device.OnPaused.Subscribe(&_lifecycle, &ApplicationLifecycle::SetPaused));
    _listening.push_back(device.OnFocused.Subscribe(&_lifecycle, &ApplicationLifecycle::SetFocus));
    _listening.push_back(FrameLoop::Get().OnDelivery.Subscribe(&_backend, &VantricClient::Deliver));
}
