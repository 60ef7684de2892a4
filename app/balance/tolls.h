#pragma once

#include "app/balance/laboratory.h"

namespace app {

// Plays each world with other tolls again and again, until as many players are lost in each stage as is aimed at, and
// leaves these tolls in the world's file.
void TuneTolls(const Laboratory& lab);

}  // namespace app
