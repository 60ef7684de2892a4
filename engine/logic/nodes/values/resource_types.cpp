/*
 * Supplies the currency that an item pays in, either as one configured value or as a weighted draw
 * at each call. The draw takes its randomness from the container of the context, so it needs a
 * registered random provider. Both setup checks share one helper, which tests that a configured
 * currency is a named value of the enumeration.
 */
#include "engine/logic/nodes/values/resource_types.h"

#include "engine/foundations/game_container.h"
#include "platform/core/description.h"

namespace engine {

using platform::Description;
using platform::Object;
using platform::Ptr;

namespace {

// A number that matches no enumerator has an empty name, which is how a wrong currency in the
// configuration shows up here.
void AssertExists(MetaGameResourceType type, IAssertTool& assert) {
  assert.IsFalse(platform::NameOf(type).empty(), "currency type doesn't exist", nullptr);
}

}  // namespace

void ConstGameResourceValueProvider::AssertSetupValidity(IAssertTool& assert, IGameContainer&,
                                                         Ptr<const Object>) const {
  AssertExists(ResourceType, assert);
}

void ConstGameResourceValueProvider::Describe(Description<ConstGameResourceValueProvider>& type) {
  type.Named("Varnhold.GameLogic.Logic.Nodes.ValueProviders.ResourceType.ConstGameResourceValueProvider",
             "Varnhold.GameLogic")
      .Member<&ConstGameResourceValueProvider::ResourceType>("ResourceType");
}

MetaGameResourceType RandomGameResourceValueProvider::Get(const IGameContext& context) const {
  auto& random = context.Container().GetInstance<IRandomProvider>();
  // The generator is built anew for each call, so no draw changes the weights of a later one.
  return WeightedChanceGenerator<MetaGameResourceType>(random, WeightedChances).GenerateWeightedResult();
}

void RandomGameResourceValueProvider::AssertSetupValidity(IAssertTool& assert, IGameContainer&,
                                                          Ptr<const Object>) const {
  // An empty list fails this check as well as a missing one, since a draw needs at least one
  // option.
  assert.IsNotNullOrEmpty(WeightedChances, "[RandomGameResourceType] WeightedChances is null", nullptr);
  for (const auto& chance : WeightedChances) AssertExists(chance->Result, assert);
}

void RandomGameResourceValueProvider::Describe(Description<RandomGameResourceValueProvider>& type) {
  type.Named("Varnhold.GameLogic.Logic.Nodes.ValueProviders.ResourceType.RandomGameResourceValueProvider",
             "Varnhold.GameLogic")
      .Member<&RandomGameResourceValueProvider::WeightedChances>("WeightedChances");
}

}  // namespace engine
