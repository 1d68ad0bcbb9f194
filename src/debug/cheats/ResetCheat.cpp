#include "boosters/BoosterType.h"
#include "debug/overlay/DebugToolBuilder.h"
#include "engine/scene/Scene.h"
#include "events/missions/DailyMissionsService.h"
#include "retention/coffee/CoffeeBreakService.h"
#include "retention/pack/DailyRewardService.h"
#include "retention/wheel/LuckyWheelService.h"
#include "screens/home/WisdomService.h"
#include "screens/tutorials/FeatureTutorials.h"

template <class Service>
static Service& Of() {
    return Scenes::Get().Services().Get<Service>();
}

// Each button resets a feature to the state of a new device.
static const DebugPage page([](DebugToolBuilder& tools) {
    tools.Group("Reset", "More", 1)
        .AddButton("Boosters", &BoosterSaveService::ResetAll)
        .AddButton("Coffee Break", [] { Of<CoffeeBreakService>().CleanUp(); })
        .AddButton("Daily Missions", [] { Of<DailyMissionsService>().CleanUp(); })
        .AddButton("Daily Pack", [] { Of<DailyRewardService>().Taken().CleanUp(); })
        .AddButton("Lucky Wheel", [] { Of<LuckyWheelService>().Spins().CleanUp(); })
        .AddButton("Tutorials", &FeatureTutorialSaveService::ResetAll)
        .AddButton("Wisdom", [] { Of<WisdomService>().CleanUp(); });
});
