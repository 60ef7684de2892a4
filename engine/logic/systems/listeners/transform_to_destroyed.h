// After a spin in which symbols were destroyed, this symbol turns into one of them.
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
  // A type that was destroyed twice is listed twice, and so twice as likely.
  std::vector<platform::Guid> _destroyedSymbols;
};

}  // namespace engine
