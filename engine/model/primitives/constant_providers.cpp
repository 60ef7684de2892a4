/*
 * Tells the platform's description system the name and the single member, Value, of the bool, int
 * and float constant providers. The header declares Describe without a body, so each value type
 * needs its own specialization here.
 */
#include "engine/model/primitives/constant_providers.h"

#include "platform/core/description.h"

namespace engine {

template <>
void ConstantBoolValueProvider::Describe(platform::Description<ConstantBoolValueProvider>& type) {
  type.Named("Varnhold.GameLogic.Logic.Nodes.ValueProviders.ConstantBoolValueProvider", "Varnhold.GameLogic")
      .Member<&ConstantBoolValueProvider::Value>("Value");
}

template <>
void ConstantIntValueProvider::Describe(platform::Description<ConstantIntValueProvider>& type) {
  // Both integer and float names contain a Numeric part that the bool name lacks, so one name
  // can't be derived from another.
  type.Named("Varnhold.GameLogic.Logic.Nodes.ValueProviders.Numeric.Int.ConstantIntValueProvider", "Varnhold.GameLogic")
      .Member<&ConstantIntValueProvider::Value>("Value");
}

template <>
void ConstantFloatValueProvider::Describe(platform::Description<ConstantFloatValueProvider>& type) {
  type.Named("Varnhold.GameLogic.Logic.Nodes.ValueProviders.Numeric.Float.ConstantFloatValueProvider",
             "Varnhold.GameLogic")
      .Member<&ConstantFloatValueProvider::Value>("Value");
}

}  // namespace engine
