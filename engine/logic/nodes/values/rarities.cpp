/*
 * Reads the rarity of the entity that acts or is acted on during a spin, and turns a rarity into a
 * number. TargetRarityValueProvider gives an optional rarity, the type that RarityToValueProvider
 * takes as its input. That one looks the rarity up in its map and passes the same context on to
 * the provider it finds, or to the default.
 */
#include "engine/logic/nodes/values/rarities.h"

#include "engine/model/board/entity_decorator.h"
#include "platform/core/description.h"

namespace engine {

using platform::Description;
using platform::Object;
using platform::Ptr;

RarityType SelfRarityValueProvider::ExecuteInternal(IGameSpinContext& context) const {
  return context.Source()->EntityMetadata().Rarity;
}

RarityType CurrentTargetRarityProvider::ExecuteInternal(IGameSpinContext& context) const {
  return context.Target()->EntityMetadata().Rarity;
}

std::optional<RarityType> TargetRarityValueProvider::ExecuteInternal(IGameSpinContext& context) const {
  // Uses FindMetadata, which can return null, where the provider above uses EntityMetadata. That
  // is how an empty cell gives no value instead of an exception.
  const auto metadata = context.Target() ? context.Target()->FindMetadata() : nullptr;
  return metadata ? std::optional(metadata->Rarity) : std::nullopt;
}

template <class T>
T RarityToValueProvider<T>::ExecuteInternal(IGameSpinContext& context) const {
  const std::optional<RarityType> rarity = RarityValueProvider->Get(context);
  const auto* const mapped = rarity ? Map.Find(*rarity) : nullptr;
  // If the map has only Legendary with 5 and the default is 1, a Legendary gives 5, while another
  // rarity or a missing one gives 1. The providers that aren't chosen don't run, so they take no
  // random draws.
  return (mapped ? *mapped : DefaultValue)->Get(context);
}

template <class T>
void RarityToValueProvider<T>::AssertSetupValidity(IAssertTool& assert, IGameContainer&,
                                                   Ptr<const Object> source) const {
  // Rarities that the map leaves out are not reported, because the default covers them.
  for (const auto& [rarity, provider] : Map) assert.AssertIntegrity(provider, source, false);
  assert.AssertIntegrity(DefaultValue, source, false);
  assert.AssertIntegrity(RarityValueProvider, source, false);
}

template <class T>
void RarityToValueProvider<T>::Describe(Description<RarityToValueProvider>& type) {
  // Any integral type gets the Int name and everything else the Float name, so a further kind of
  // number would need its own case.
  type.Named(std::is_integral_v<T>
                 ? "Varnhold.GameLogic.Logic.Nodes.ValueProviders.Numeric.Int.RarityToIntValueProvider"
                 : "Varnhold.GameLogic.Logic.Nodes.ValueProviders.Numeric.Float.RarityToFloatValueProvider",
             "Varnhold.GameLogic")
      .template Member<&RarityToValueProvider::RarityValueProvider>("RarityValueProvider")
      .template Member<&RarityToValueProvider::Map>("Map")
      .template Member<&RarityToValueProvider::DefaultValue>("DefaultValue");
}

// The member templates are defined in this source file, so other files can link only against the
// types instantiated here.
template class RarityToValueProvider<std::int32_t>;
template class RarityToValueProvider<float>;

// The header declares this specialization, so that no file instantiates the general version of
// Describe for rarities instead.
template <>
void ConstantRarityProvider::Describe(Description<ConstantRarityProvider>& type) {
  type.Named("Varnhold.GameLogic.Logic.Nodes.ValueProviders.ConstantRarityProvider", "Varnhold.GameLogic")
      .Member<&ConstantRarityProvider::Value>("Value");
}

void SelfRarityValueProvider::Describe(Description<SelfRarityValueProvider>& type) {
  type.Named("Varnhold.GameLogic.Logic.Nodes.ValueProviders.Rarity.SelfRarityValueProvider", "Varnhold.GameLogic");
}

void CurrentTargetRarityProvider::Describe(Description<CurrentTargetRarityProvider>& type) {
  // This name has no Rarity segment, unlike those of the providers next to it.
  type.Named("Varnhold.GameLogic.Logic.Nodes.ValueProviders.CurrentTargetRarityProvider", "Varnhold.GameLogic");
}

void TargetRarityValueProvider::Describe(Description<TargetRarityValueProvider>& type) {
  type.Named("Varnhold.GameLogic.Logic.Nodes.ValueProviders.Rarity.TargetRarityValueProvider", "Varnhold.GameLogic");
}

}  // namespace engine
