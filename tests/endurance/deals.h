// All that can be had for an advert or for money, and the way there.
#pragma once

#include <span>

#include "tests/client/support/save.h"

namespace endurance {

struct Deal {
  const char* Name;
  // For a save that has come far enough.
  void (*Prepare)(client::Save& save);
  // Up to the tap that begins the advert, or asks the store.
  void (*Ask)(client::GamePlayer& player);
  const char* Product = nullptr;  // absent for an advert
};

std::span<const Deal> Deals();

}  // namespace endurance
