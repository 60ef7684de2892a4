// Why a stage was lost. Each cause is measured by playing the stage's spins anew without it, so that none is blamed for
// what it hasn't cost.
#pragma once

#include <cstdint>
#include <functional>
#include <optional>

#include "engine/contracts/context.h"
#include "platform/core/guid.h"

namespace engine {

enum class Setback : std::int32_t {
  Curse,
  Surplus,     // symbols that had no room on the board
  EmptyCells,  // for which a pick was skipped
  BadLuck,     // the last spin pays the toll as often as not
  Weakness
};

struct Hindsight {
  Setback Greatest = Setback::Weakness;
  std::int64_t Cost = 0;     // in coins, of that setback
  platform::Guid Curse;      // the costliest
  std::int32_t Surplus = 0;  // after the last spin
  std::int32_t EmptyCells = 0;
  std::int32_t TimesInTen = 0;  // that the last spin pays the toll
};

// The stage is as it was when this was called, and any thread may ask for the answer, which takes some hundredths of a
// second. That is empty where the stage's spins aren't known, as after a restart of the program.
std::function<std::optional<Hindsight>()> LookBack(const IGameContext& context, std::int32_t skippedPicks,
                                                   std::function<bool(const platform::Guid& symbol)> isCurse);

}  // namespace engine
