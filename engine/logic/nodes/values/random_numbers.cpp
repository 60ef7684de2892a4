#include "engine/logic/nodes/values/random_numbers.h"

#include "engine/foundations/random_provider.h"
#include "platform/description.h"

namespace engine {

std::int32_t RandomValueIntProvider::Get(const IGameContext& context) const {
  return context.Container().GetInstance<IRandomProvider>().Range(Min, Max, IsMaxBoundInclusive);
}

void RandomValueIntProvider::Describe(platform::Description<RandomValueIntProvider>& type) {
  type.Named("Varnhold.GameLogic.Logic.Nodes.ValueProviders.Numeric.Int.RandomValueIntProvider", "Varnhold.GameLogic")
      .Member<&RandomValueIntProvider::Min>("Min")
      .Member<&RandomValueIntProvider::Max>("Max")
      .Member<&RandomValueIntProvider::IsMaxBoundInclusive>("IsMaxBoundInclusive");
}

float RandomValueFloatProvider::Get(const IGameContext& context) const {
  return context.Container().GetInstance<IRandomProvider>().Range(Min, Max);
}

void RandomValueFloatProvider::Describe(platform::Description<RandomValueFloatProvider>& type) {
  type.Named("Varnhold.GameLogic.Logic.Nodes.ValueProviders.Numeric.Float.RandomValueFloatProvider",
             "Varnhold.GameLogic")
      .Member<&RandomValueFloatProvider::Min>("Min")
      .Member<&RandomValueFloatProvider::Max>("Max");
}

}  // namespace engine
