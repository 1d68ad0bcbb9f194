#include "screens/GameScreens.h"

#include "retention/coffee/CoffeeBreakService.h"

void GameScreens::HandleCoffeeBreak() {
    if (_coffee.IsEnabled()) _navigation.OpenPopup(_coffee.IsBreakActive() ? "coffee_break" : "coffee_earn");
}
