// The last spin in full: who has paid what, and who has a part in it.
#pragma once

#include <cstdint>
#include <vector>

#include "platform/core/ref.h"

namespace client {

class BaseEntityInstance;
class SpinContext;

struct Payment {
  // What one kind of symbol or relic, or a rule of the stage, has added to it or multiplied it by.
  struct Part {
    platform::Ref<const BaseEntityInstance> By;  // absent for a rule
    bool Multiplies = false;
    float Value = 0;
  };

  platform::Ref<const BaseEntityInstance> Payer;  // absent for one that the run no longer knows
  std::int64_t Coins = 0;
  std::int64_t Own = 0;  // without the others
  std::vector<Part> Parts;
};

// The greatest first, without what came to nothing.
std::vector<Payment> PaymentsOf(const SpinContext& run);

}  // namespace client
