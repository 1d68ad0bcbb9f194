#include "liveops/session/UaAttributionController.h"

#include "SharedCode/PlayerModel.h"

#include <algorithm>
#include <cctype>

void UaAttributionController::Initialize() {
    _listening = _attribution.OnConversionDataSuccess.Subscribe(
        this, &UaAttributionController::OnConversionDataSuccess);
}

void UaAttributionController::OnConversionDataSuccess(const ConversionData& data) {
    _listening.Unsubscribe();
    const auto find = [&](std::string_view key) -> std::optional<std::string> {
        const auto found = data.find(key);
        if (found == data.end()) return std::nullopt;
        return found->second;
    };
    std::string status = find("af_status").value_or("");
    std::ranges::transform(status, status.begin(), [](unsigned char letter) { return std::tolower(letter); });
    _uaInfo.Save(std::make_shared<const UaInfo>(
        UaInfo{find("campaign"), find("campaign_id"), find("media_source"), status == "organic"}));
}
