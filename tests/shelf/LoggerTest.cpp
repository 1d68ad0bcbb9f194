/*
 * Checks that errors and plain messages are logged with their source in brackets; the expected
 * error is announced beforehand.
 */
#include "shelf/liveops/LiveOpsConfig.h"
#include "shelf/liveops/Logger.h"
#include "stage/Stage.h"

#include <gtest/gtest.h>

TEST(Logger, PrefixesMessagesWithTheirSource) {
    Stage stage;
    stage.ExpectError("[LiveOpsSettings] missing");
    Logger().LogError(LiveOpsConfig::ObjectName, "missing");
    Logger().Log("Session", "started");
    EXPECT_TRUE(stage.HasLogged("[Session] started"));
}
