// The rarity of who acts or is acted on, and numbers that depend on a rarity.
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

// Throws where there is no source.
class SelfRarityValueProvider final : public BaseSpinValueProvider<RarityType> {
 public:
  static void Describe(platform::Description<SelfRarityValueProvider>& type);

 private:
  RarityType ExecuteInternal(IGameSpinContext& context) const override;
};

// Throws where there is no target, or an empty cell.
class CurrentTargetRarityProvider final : public BaseSpinValueProvider<RarityType> {
 public:
  static void Describe(platform::Description<CurrentTargetRarityProvider>& type);

 private:
  RarityType ExecuteInternal(IGameSpinContext& context) const override;
};

// Answers none instead.
class TargetRarityValueProvider final : public BaseSpinValueProvider<std::optional<RarityType>> {
 public:
  static void Describe(platform::Description<TargetRarityValueProvider>& type);

 private:
  std::optional<RarityType> ExecuteInternal(IGameSpinContext& context) const override;
};

// Asks only the one provider that belongs to the rarity.
template <class T>
class RarityToValueProvider final : public BaseSpinValueProvider<T> {
 public:
  platform::Ref<const IValueProvider<std::optional<RarityType>>> RarityValueProvider;
  platform::OrderedMap<RarityType, platform::Ref<const IValueProvider<T>>> Map;
  platform::Ref<const IValueProvider<T>> DefaultValue;  // for no rarity, and for one that the map leaves out

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<RarityToValueProvider>& type);

 private:
  T ExecuteInternal(IGameSpinContext& context) const override;
};

using RarityToIntValueProvider = RarityToValueProvider<std::int32_t>;
using RarityToFloatValueProvider = RarityToValueProvider<float>;

}  // namespace engine
