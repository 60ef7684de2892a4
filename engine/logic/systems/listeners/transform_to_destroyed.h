// After a spin in which symbols were destroyed, this one becomes one of them.
#pragma once

#include <vector>

#include "engine/contracts/signals.h"
#include "engine/foundations/signals.h"
#include "engine/logic/systems/base/game_system.h"

namespace engine {

class IRandomProvider;

struct TransformToDestroyedSymbolComponent final : IGameComponent {
  static void Describe(platform::Description<TransformToDestroyedSymbolComponent>& type);
};

class TransformToDestroyedSymbolSystem final
    : public BaseGameSystem<TransformToDestroyedSymbolComponent, IActivateOnPostSpin>,
      public Receives<EntityDestroyedSignal, SpinStartedSignal, SpinEndedSignal> {
 public:
  explicit TransformToDestroyedSymbolSystem(IRandomProvider& random) : _random(random) {
    _destroyedSymbols.reserve(64);
  }

 private:
  void TryActivateOnPostSpin(IGameSpinContext& context, const Component& component) override;
  void OnSignalReceived(const EntityDestroyedSignal& signal) override;
  void OnSignalReceived(const SpinStartedSignal&) override { _destroyedSymbols.clear(); }
  void OnSignalReceived(const SpinEndedSignal&) override { _destroyedSymbols.clear(); }

  IRandomProvider& _random;
  std::vector<platform::Guid> _destroyedSymbols;  // a type that went twice is twice as likely
};

}  // namespace engine
