#pragma once

#include <cstdint>
#include <vector>

#include "platform/core/ref.h"

namespace client {

class GameDataController;
class IBaseEntityAsset;
class VarnholdResourceProvider;

// What all symbols or relics of one kind have paid.
struct Earner {
  platform::Ptr<const IBaseEntityAsset> Item;
  std::int64_t Coins = 0;
};

// Of the player's own, in the whole run; who has paid most comes first.
std::vector<Earner> EarnersOfRun(const GameDataController& run, const VarnholdResourceProvider& resources);
// What a rule has made all of them pay more.
std::int64_t CoinsOfRules(const GameDataController& run);
// With that.
std::int64_t CoinsOfRun(const GameDataController& run);

}  // namespace client
