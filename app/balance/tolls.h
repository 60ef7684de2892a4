#pragma once

#include "app/balance/laboratory.h"

namespace app {

// Finds the tolls with which as many players lose in each stage as we aim at, by playing each world again and again,
// and writes them to the world's file.
void TuneTolls(const Laboratory& lab);

}  // namespace app
