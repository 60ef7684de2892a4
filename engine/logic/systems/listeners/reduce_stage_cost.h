// A relic that changes the cost of all stages of the run. It is applied when the run starts, so it works only for
// relics that a world begins with: if it is picked later, it changes nothing.
#pragma once

#include "engine/contracts/signals.h"
#include "engine/logic/systems/listeners/relic_listener.h"
#include "engine/model/entity/component_kinds.h"

namespace engine {

struct ReduceStageCostComponent final : BaseOutsideOfSpinComponent {
  // This share of the cost is added to it: -0.1 lowers it by 10%.
  platform::Ref<const IValueProvider<float>> MultiplyCostBy;

  static void Describe(platform::Description<ReduceStageCostComponent>& type);
};

class ReduceStageCostSystem final : public RelicListenerSystem<ReduceStageCostComponent, NewGameStartedSignal> {
  void Hear(const NewGameStartedSignal& signal, Relic& relic, const Component& component) override;
};

}  // namespace engine
