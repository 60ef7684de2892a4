// A modifier is data: it says which rule of a run is changed. One handler for each kind of modifier makes the change.
// The handler receives a signal when such a modifier joins or leaves the run, and the other signals that it names.
// Handlers have no state, because everything that must be remembered belongs to the run. When a handler fails, that is
// logged, and the remaining modifiers of its kind are skipped for that signal.
#pragma once

#include <vector>

#include "engine/contracts/signals.h"
#include "engine/foundations/signals.h"
#include "engine/model/run/game.h"

namespace engine {

template <std::derived_from<IGameModifier> T, class... OtherSignals>
class BaseModifierHandler : public Receives<ModifierAddedSignal, ModifierRemovedSignal, OtherSignals...> {
 public:
  using Modifier = T;
  using ISignalReceiver<OtherSignals>::OnSignalReceived...;

  void OnSignalReceived(const ModifierAddedSignal& signal) final {
    if (const auto modifier = platform::As<const T>(signal.GameModifier)) OnModifierAdded(signal.Context, *modifier);
  }
  void OnSignalReceived(const ModifierRemovedSignal& signal) final {
    if (const auto modifier = platform::As<const T>(signal.GameModifier)) OnModifierRemoved(signal.Context, *modifier);
  }

 protected:
  // Includes modifiers that are registered during the loop.
  static auto GetAllRelevantModifiers(const Game& game) { return game.ActiveModifiers.GetAll<T>(); }

 private:
  virtual void OnModifierAdded(const IGameContext&, const T&) {}
  virtual void OnModifierRemoved(const IGameContext&, const T&) {}
};

// The base of handlers for modifiers that take effect when a stage starts and leave the run when it is completed. A
// modifier that joins in the middle of a stage also leaves at the end of that stage.
template <std::derived_from<ITemporalGameModifier> T>
class BaseTemporalGameModifierHandler : public BaseModifierHandler<T, NewStageStartedSignal, StageCompletedSignal> {
 public:
  using BaseModifierHandler<T, NewStageStartedSignal, StageCompletedSignal>::OnSignalReceived;

  void OnSignalReceived(const NewStageStartedSignal& signal) final {
    for (const T& modifier : this->GetAllRelevantModifiers(*signal.Context.Game())) {
      ActivateModifierInternal(signal.Context, modifier);
    }
  }

  void OnSignalReceived(const StageCompletedSignal& signal) final {
    Game& game = *signal.Context.Game();
    std::vector<platform::Ref<const T>> expired;
    for (const T& modifier : this->GetAllRelevantModifiers(game)) expired.emplace_back(&modifier);
    for (const auto& modifier : expired) game.ActiveModifiers.UnRegisterModifier(signal.Context, *modifier);
  }

 private:
  // Also runs when a wrapper or a conditional group removes the modifier early.
  void OnModifierRemoved(const IGameContext& context, const T& modifier) final {
    DeactivateModifierInternal(context, modifier);
  }

  virtual void ActivateModifierInternal(const IGameContext& context, const T& modifier) = 0;
  virtual void DeactivateModifierInternal(const IGameContext& context, const T& modifier) = 0;
};

}  // namespace engine
