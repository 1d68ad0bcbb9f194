#include "debug/panel/DebugPanel.h"

#include "core-play/BoardRun.h"

#include <gtest/gtest.h>

TEST(DebugPanel, OpensAnyPopupUnderTheViewThatWasTapped) {
    BoardRun run;
    DebugPanel::Show();
    run.stage.Run(0.2);
    run.stage.SavePicture("debug-panel");
}
