// What villains have kept the last spin from paying.
#pragma once

#include <cstdint>
#include <vector>

#include "platform/core/ref.h"

namespace client {

class SpinContext;
class SymbolAsset;

struct Robbery {
  platform::Ptr<const SymbolAsset> Villain;
  std::int64_t Coins = 0;
};

// One for all villains of a kind, and the greatest first.
std::vector<Robbery> RobberiesIn(const SpinContext& run);

}  // namespace client
