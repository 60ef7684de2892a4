/*
 * Reads numbers from the game's random provider, either between two bounds or from a weighted
 * list. Nothing is stored between calls, so evaluating the same provider twice can give two
 * different numbers; a caller that needs one number twice must keep it.
 */
#include "engine/logic/nodes/values/random_numbers.h"

#include "engine/foundations/random_provider.h"
#include "platform/core/description.h"

namespace engine {

std::int32_t RandomValueIntProvider::Get(const IGameContext& context) const {
  // With Min 1 and Max 6 the highest result is 5, or 6 if the upper bound is inclusive.
  return context.Container().GetInstance<IRandomProvider>().Range(Min, Max, IsMaxBoundInclusive);
}

void RandomValueIntProvider::Describe(platform::Description<RandomValueIntProvider>& type) {
  type.Named("Varnhold.GameLogic.Logic.Nodes.ValueProviders.Numeric.Int.RandomValueIntProvider", "Varnhold.GameLogic")
      .Member<&RandomValueIntProvider::Min>("Min")
      .Member<&RandomValueIntProvider::Max>("Max")
      .Member<&RandomValueIntProvider::IsMaxBoundInclusive>("IsMaxBoundInclusive");
}

float RandomValueFloatProvider::Get(const IGameContext& context) const {
  // The bounds go on as they are. Their order is checked only by the setup check of the base
  // class.
  return context.Container().GetInstance<IRandomProvider>().Range(Min, Max);
}

void RandomValueFloatProvider::Describe(platform::Description<RandomValueFloatProvider>& type) {
  type.Named("Varnhold.GameLogic.Logic.Nodes.ValueProviders.Numeric.Float.RandomValueFloatProvider",
             "Varnhold.GameLogic")
      .Member<&RandomValueFloatProvider::Min>("Min")
      .Member<&RandomValueFloatProvider::Max>("Max");
}

float WeightedRandomValueFloatProvider::Get(const IGameContext& context) const {
  auto& random = context.Container().GetInstance<IRandomProvider>();
  // The generator lives for this call only and works on the list from content, so the weights are
  // never changed here.
  return WeightedChanceGenerator<float>(random, RarityWeights).GenerateWeightedResult();
}

void WeightedRandomValueFloatProvider::AssertSetupValidity(IAssertTool& assert, IGameContainer&,
                                                           platform::Ptr<const Object>) const {
  // The draw needs at least one entry to choose from.
  assert.IsNotNullOrEmpty(RarityWeights, "RarityWeights is empty", nullptr);
}

void WeightedRandomValueFloatProvider::Describe(platform::Description<WeightedRandomValueFloatProvider>& type) {
  type.Named("Varnhold.GameLogic.Logic.Nodes.ValueProviders.Numeric.Float.WeightedRandomValueFloatProvider",
             "Varnhold.GameLogic")
      .Member<&WeightedRandomValueFloatProvider::RarityWeights>("RarityWeights");
}

}  // namespace engine
