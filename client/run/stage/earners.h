#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "platform/core/guid.h"
#include "platform/core/ref.h"

namespace client {

class GameDataController;
class IBaseEntityAsset;
class VarnholdResourceProvider;
struct SpinPayer;

// What all symbols or relics of one kind have paid.
struct Earner {
  platform::Ptr<const IBaseEntityAsset> Item;
  std::int64_t Coins = 0;
};

// In the whole run, with villains that had to give coins back; who has paid most comes first.
std::vector<Earner> AllEarnersOfRun(const GameDataController& run, const VarnholdResourceProvider& resources);
// Of the player's own.
std::vector<Earner> EarnersOfRun(const GameDataController& run, const VarnholdResourceProvider& resources);
// What rules of the run have made all of them pay more.
std::vector<SpinPayer> RulesThatPaidIn(const GameDataController& run, const VarnholdResourceProvider& resources);
std::string NameOfRule(const platform::Guid& id, const VarnholdResourceProvider& resources);
// With that.
std::int64_t CoinsOfRun(const GameDataController& run);

}  // namespace client
