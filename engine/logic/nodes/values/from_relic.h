// Gives any item access to a parameter of one of the player's relics, at the player's level of that relic. It works
// while the relic is in the run and the player has not switched it off.
#pragma once

#include "engine/logic/nodes/values/relic_values.h"

namespace engine {

template <class T>
class FromRelicValueProvider final : public BaseSpinValueProvider<T>, public IEquipmentValueProvider {
 public:
  platform::Guid EquipmentId;
  platform::Ref<const IValueProvider<T>> DefaultValueIfNotInEffect;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<FromRelicValueProvider>& type);

 private:
  T ExecuteInternal(IGameSpinContext& context) const override;
  bool IsPermaItemInGame(const IGameSpinContext& context) const;
};

using FromRelicIntValueProvider = FromRelicValueProvider<std::int32_t>;
using FromRelicFloatValueProvider = FromRelicValueProvider<float>;

}  // namespace engine
