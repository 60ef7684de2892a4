// A relic that changes what every stage of the run costs. It counts when the run starts, so it is for the relics that a
// world begins with: one that is picked later changes nothing.
#pragma once

#include "engine/contracts/signals.h"
#include "engine/logic/systems/listeners/relic_listener.h"
#include "engine/model/entity/component_kinds.h"

namespace engine {

struct ReduceStageCostComponent final : BaseOutsideOfSpinComponent {
  // A share of the cost that is added to it: -0.1 takes a tenth off.
  platform::Ref<const IValueProvider<float>> MultiplyCostBy;

  static void Describe(platform::Description<ReduceStageCostComponent>& type);
};

class ReduceStageCostSystem final : public RelicListenerSystem<ReduceStageCostComponent, NewGameStartedSignal> {
  void Hear(const NewGameStartedSignal& signal, Relic& relic, const Component& component) override;
};

}  // namespace engine
