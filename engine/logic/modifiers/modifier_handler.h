// A modifier only says which rule of a run is changed. The one handler of its kind does the changing: it hears when
// such a modifier joins or leaves the run, and whichever other signals it names. Handlers keep nothing; what has to be
// remembered belongs into the run. One that fails is logged, and leaves the rest of its modifiers out for that signal.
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
  // Reaches those that are registered on the way.
  static auto GetAllRelevantModifiers(const Game& game) { return game.ActiveModifiers.GetAll<T>(); }

 private:
  virtual void OnModifierAdded(const IGameContext&, const T&) {}
  virtual void OnModifierRemoved(const IGameContext&, const T&) {}
};

// For modifiers that take effect when a stage starts and leave the run when it is completed. One that joins in the
// middle of a stage leaves at its end all the same.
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
  // Also for one that a wrapper or a conditional group takes out before its time.
  void OnModifierRemoved(const IGameContext& context, const T& modifier) final {
    DeactivateModifierInternal(context, modifier);
  }

  virtual void ActivateModifierInternal(const IGameContext& context, const T& modifier) = 0;
  virtual void DeactivateModifierInternal(const IGameContext& context, const T& modifier) = 0;
};

}  // namespace engine
