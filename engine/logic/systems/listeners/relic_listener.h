// The base of relic abilities that wait for something to happen in the run, during a spin or between spins.
//
// The relics in effect receive the signal in their order, once for each component. If one fails, the ones behind it
// don't receive the signal.
#pragma once

#include "engine/contracts/content.h"
#include "engine/contracts/scratch_context.h"
#include "engine/contracts/signals.h"
#include "engine/foundations/signals.h"
#include "engine/logic/systems/base/game_system.h"
#include "engine/model/entity/component_controller.h"
#include "engine/model/run/game.h"

namespace engine {

template <class T, class Signal>
class RelicListenerSystem : public BaseGameSystem<T>, public Receives<Signal> {
  virtual void Hear(const Signal& signal, Relic& relic, const T& component) = 0;

  void OnSignalReceived(const Signal& signal) final {
    const IGameContext& context = signal.Context;
    if (!context.Game()) return;
    auto& content = context.Container().GetInstance<IGameMetadataController>();
    for (Relic& relic : context.Game()->Inventory.GetRelics()) {
      relic.References.GetComponents(content).ForEach<T>(false,
                                                         [&](const T& component) { Hear(signal, relic, component); });
    }
  }
};

}  // namespace engine
