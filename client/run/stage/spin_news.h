// Who has left the run in its last spin, has come or has become somebody else: what is easily overlooked in the bustle.
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "platform/core/description.h"
#include "platform/core/guid.h"
#include "platform/core/ref.h"

namespace client {

class GameDataController;
class SpinContext;
class SymbolInstance;
class VarnholdResourceProvider;

struct SpinNews {
  std::string Text;
  std::string Picture;
  platform::Ref<const SymbolInstance> Newcomer = {};  // if it is about one
  std::string Details = {};                           // who has destroyed whom

  // Which may never have been on offer, so that nobody knows what it does.
  bool IsOfALegend() const;
};

// The most important first.
std::vector<SpinNews> NewsOfSpin(const SpinContext& run);
// What villains have taken, which is no news once the stage is paid.
std::optional<SpinNews> NewsOfRobbers(const SpinContext& run, const VarnholdResourceProvider& resources);
// Who waits in vain for the board to be full, as it was before it grew.
std::optional<SpinNews> NewsOfIdle(const SpinContext& run);
// Who earns most in the run, and had no room in the last spin: that it paid little was bad luck.
std::optional<SpinNews> NewsOfAbsent(const SpinContext& run, const GameDataController& gameData,
                                     const VarnholdResourceProvider& resources);

// A spin that has cost many symbols, most of them by one of the player's own, however well that paid.
struct Sacrifice {
  platform::Guid To;
  std::int32_t Symbols = 0;  // all, as the spin's news have told

  static void Describe(platform::Description<Sacrifice>& type);
};
// Empty where it was too little to be missed.
Sacrifice SacrificeIn(const SpinContext& run);

}  // namespace client
