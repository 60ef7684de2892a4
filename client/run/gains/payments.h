// A spin in full: who has paid what, and who has a part in it. It can be kept, since it names kinds of symbols and
// relics.
#pragma once

#include <cstdint>
#include <vector>

#include "engine/model/entity/instance_id.h"
#include "platform/core/description.h"
#include "platform/core/guid.h"

namespace engine {
class CellHistory;
}

namespace client {

class SpinContext;

struct Payment {
  // What all of one kind, or a rule of the stage, have added to it, or one of them has multiplied it by.
  struct Part {
    platform::Guid By;  // a symbol, a relic or a boost; empty for a rule
    // Whose it was, if that one has since made way for the payer: a cell keeps its coins and factors.
    platform::Guid Before;
    bool Multiplies = false;
    float Value = 0;

    static void Describe(platform::Description<Part>& type);
  };

  platform::Guid Payer;  // empty for a rule of the run, which makes the whole spin pay more
  std::int64_t Coins = 0;
  std::int64_t Own = 0;  // without the others
  std::vector<Part> Parts;
  std::int32_t Stake = 1;  // spins taken for one, each of which has paid

  static void Describe(platform::Description<Payment>& type);
};

struct PaidSpin {
  std::int64_t Coins = 0;
  std::vector<Payment> Payments = {};

  static void Describe(platform::Description<PaidSpin>& type);
};

// What a symbol brings along that came too late to earn anything is the pay of whoever made it.
engine::InstanceId EarnerOf(engine::InstanceId payer, const engine::CellHistory& history);

// Of the last spin, the greatest first, whether paid or taken. Whoever was robbed of everything comes last.
std::vector<Payment> PaymentsOf(const SpinContext& run);

}  // namespace client
