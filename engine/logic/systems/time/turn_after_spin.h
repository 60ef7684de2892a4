// Two faces of one symbol: what the board shows between two spins is what acts in the next.
#pragma once

#include "engine/contracts/signals.h"
#include "engine/foundations/signals.h"
#include "engine/logic/systems/base/game_system.h"

namespace engine {

// After a spin on the board the symbol becomes another, if the stage goes on. It keeps its counter.
struct TurnAfterSpinComponent final : IGameComponent {
  platform::Guid Becomes;
  float PartOfToll = 0;  // that has to be paid by then

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<TurnAfterSpinComponent>& type);
};

// The face that a symbol joins a stage with: who waits for a part of its toll has turned already for a run whose spins
// usually earn as much.
platform::Guid FaceForStage(const IGameContext& context, const platform::Guid& symbol);

// Hears of the spin's end, since a symbol that came in any phase of the spin would still run those that follow.
class TurnAfterSpinSystem final : public BaseGameSystem<TurnAfterSpinComponent>, public Receives<SpinEndedSignal> {
  void OnSignalReceived(const SpinEndedSignal& signal) override;
};

}  // namespace engine
