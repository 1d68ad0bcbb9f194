#include "liveops/session/UaAttributionController.h"

#include "SharedCode/PlayerModel.h"
#include "engine/core/Strings.h"

void UaAttributionController::Initialize() {
    Listen(_attribution.OnConversionDataSuccess, &UaAttributionController::OnConversionDataSuccess);
}

void UaAttributionController::OnConversionDataSuccess(const ConversionData& data) {
    StopListening();
    const auto find = [&](std::string_view key) -> std::optional<std::string> {
        const auto found = data.find(key);
        if (found == data.end()) return std::nullopt;
        return found->second;
    };
    const bool isOrganic = InLowerCase(find("af_status").value_or("")) == "organic";
    _uaInfo.Save(std::make_shared<const UaInfo>(
        UaInfo{find("campaign"), find("campaign_id"), find("media_source"), isOrganic}));
}
