/*
 * Waits for the first conversion report, picks the campaign fields out of it and saves them as one
 * UaInfo.
 */
#include "liveops/session/UaAttributionController.h"

#include "SharedCode/PlayerModel.h"
#include "engine/core/Strings.h"

void UaAttributionController::Initialize() {
    Listen(_attribution.OnConversionDataSuccess, &UaAttributionController::OnConversionDataSuccess);
}

void UaAttributionController::OnConversionDataSuccess(const ConversionData& data) {
    // Done first, so that later reports in this run can't overwrite the record.
    StopListening();
    // Case doesn't matter: "Organic" and "organic" both count.
    const bool isOrganic = InLowerCase(TextIn(data, "af_status").value_or("")) == "organic";
    _uaInfo.Save(std::make_shared<const UaInfo>(UaInfo{TextIn(data, "campaign"), TextIn(data, "campaign_id"),
                                                       TextIn(data, "media_source"), isOrganic}));
}
