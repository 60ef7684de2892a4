// The rarity of the source or the target, and numbers that depend on a rarity.
#pragma once

#include <optional>

#include "engine/logic/nodes/base/node.h"
#include "engine/model/enumerations/entity_types.h"
#include "engine/model/primitives/constant_providers.h"
#include "platform/core/ordered_map.h"

namespace engine {

using ConstantRarityProvider = ConstantValueProvider<RarityType>;
template <>
void ConstantRarityProvider::Describe(platform::Description<ConstantRarityProvider>& type);

// Throws if there is no source.
class SelfRarityValueProvider final : public BaseSpinValueProvider<RarityType> {
 public:
  static void Describe(platform::Description<SelfRarityValueProvider>& type);

 private:
  RarityType ExecuteInternal(IGameSpinContext& context) const override;
};

// Throws if there is no target, or if the target is an empty cell.
class CurrentTargetRarityProvider final : public BaseSpinValueProvider<RarityType> {
 public:
  static void Describe(platform::Description<CurrentTargetRarityProvider>& type);

 private:
  RarityType ExecuteInternal(IGameSpinContext& context) const override;
};

// Returns no value in these cases.
class TargetRarityValueProvider final : public BaseSpinValueProvider<std::optional<RarityType>> {
 public:
  static void Describe(platform::Description<TargetRarityValueProvider>& type);

 private:
  std::optional<RarityType> ExecuteInternal(IGameSpinContext& context) const override;
};

// Evaluates only the provider for the given rarity.
template <class T>
class RarityToValueProvider final : public BaseSpinValueProvider<T> {
 public:
  platform::Ref<const IValueProvider<std::optional<RarityType>>> RarityValueProvider;
  platform::OrderedMap<RarityType, platform::Ref<const IValueProvider<T>>> Map;
  platform::Ref<const IValueProvider<T>> DefaultValue;  // used if there is no rarity, or if the map doesn't list it

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<RarityToValueProvider>& type);

 private:
  T ExecuteInternal(IGameSpinContext& context) const override;
};

using RarityToIntValueProvider = RarityToValueProvider<std::int32_t>;
using RarityToFloatValueProvider = RarityToValueProvider<float>;

}  // namespace engine
