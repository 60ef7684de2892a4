// Multiplies every symbol that is connected with enough others of its type. Wild symbols don't count.
#pragma once

#include "engine/logic/spin/symbol_series.h"
#include "engine/logic/systems/base/game_system.h"
#include "engine/model/entity/entity_group.h"

namespace engine {

struct SeriesMultiplierComponent final : IGameComponent {
  // Evaluated again for each target that passes the type tests, so the required length can differ
  // between targets.
  platform::Ref<const IValueProvider<std::int32_t>> MinSeriesLength;
  // Applied once per activation on a target, not once per series or per symbol in it.
  platform::Ref<const IValueProvider<float>> MultiplyBy;
  platform::Ref<const IEntityGroupProvider> SeriesEntityTypeFilter;  // if absent, any symbol matches

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<SeriesMultiplierComponent>& type);
};

class SeriesMultiplierSystem final : public BaseGameSystem<SeriesMultiplierComponent, IActivateOnOther> {
 public:
  // Only a reference is kept, so the controller must outlive the system.
  explicit SeriesMultiplierSystem(const SymbolSeriesController& series) : _series(series) {}

 private:
  // Gives the base class the same filter that TryActivateOnOther tests, and null if there is none.
  // The two must agree, or targets chosen here would be rejected there.
  platform::Ptr<const IEntityGroupProvider> TargetsOf(const SeriesMultiplierComponent& component) const override {
    return component.SeriesEntityTypeFilter;
  }
  void TryActivateOnOther(IGameSpinContext& context, const SeriesMultiplierComponent& component) override;

  const SymbolSeriesController& _series;
};

}  // namespace engine
