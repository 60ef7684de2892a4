// Values that name the currency in which an item pays.
#pragma once

#include "engine/contracts/context.h"
#include "engine/foundations/weighted_chance.h"
#include "engine/model/enumerations/reward_types.h"

namespace engine {

// Gives the configured currency whatever the context is, so it also works without a run.
class ConstGameResourceValueProvider final : public IValueProvider<MetaGameResourceType> {
 public:
  // Stays at hard currency unless the configuration sets another value.
  MetaGameResourceType ResourceType = MetaGameResourceType::HardCurrency;

  MetaGameResourceType Get(const IGameContext&) const override { return ResourceType; }

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<ConstGameResourceValueProvider>& type);
};

// Draws again at each call, so two calls in one evaluation can name different currencies. A caller
// that needs one currency throughout must keep the first result.
class RandomGameResourceValueProvider final : public IValueProvider<MetaGameResourceType> {
 public:
  // Needs at least one entry, and the result of each entry must be a named currency.
  // AssertSetupValidity checks both.
  std::vector<platform::Ref<const WeightedChance<MetaGameResourceType>>> WeightedChances;

  MetaGameResourceType Get(const IGameContext& context) const override;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<RandomGameResourceValueProvider>& type);
};

}  // namespace engine
