// Values that name the booster which an action, an event or a pack puts on a symbol.
#pragma once

#include "engine/config/entities/booster_pack.h"
#include "engine/logic/nodes/base/node.h"
#include "engine/model/run/entity_pick.h"

namespace engine {

class ConstantBoosterProvider final : public IBoosterIdProvider {
 public:
  platform::Guid BoosterId;

  platform::Guid Get(const IGameContext&) const override { return BoosterId; }

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<ConstantBoosterProvider>& type);
};

// Draws a rarity, and then one of the options of that rarity, even if the player has not unlocked it. If there is no
// such option, that is logged and the result is the empty id.
class WeightedRandomByRarityBoosterProvider final : public IBoosterIdProvider {
 public:
  std::vector<platform::Guid> Options;
  WeightedRarities RarityWeights;

  platform::Guid Get(const IGameContext& context) const override;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<WeightedRandomByRarityBoosterProvider>& type);

 private:
  std::vector<platform::Guid> OptionsOf(RarityType rarity, IGameContainer& container) const;
};

}  // namespace engine
