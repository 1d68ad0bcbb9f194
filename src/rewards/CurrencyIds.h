#pragma once

#include "SharedCode/Ids.h"

// The currencies that code refers to.
namespace CurrencyIds {

inline const CurrencyId Coins{"coins"};
inline const CurrencyId CoffeeCup{"coffee_cup"};
inline const CurrencyId Magnet{"pu_magnet"};
inline const CurrencyId Hook{"pu_hook"};
inline const CurrencyId Blaster{"pu_blaster"};
inline const CurrencyId Collectible{"collectible"};

}  // namespace CurrencyIds
