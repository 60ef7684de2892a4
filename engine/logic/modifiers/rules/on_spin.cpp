/*
 * Runs the action of each active OnSpinModifier when PreSpinEndedSignal arrives. The handler
 * prepares two contexts, the spin's own and a plain one for the run, and picks between them by the
 * kind of action.
 */
#include "engine/logic/modifiers/rules/on_spin.h"

#include "engine/logic/nodes/actions/control.h"
#include "engine/model/context/game_context.h"
#include "engine/model/logic_states.h"
#include "platform/core/description.h"

namespace engine {

using platform::Description;
using platform::Object;
using platform::Ptr;

void OnSpinModifier::AssertSetupValidity(IAssertTool& assert, IGameContainer&, Ptr<const Object> source) const {
  assert.AssertIntegrity(ToPerform, source, false);
}

void OnSpinModifier::Describe(Description<OnSpinModifier>& type) {
  type.Named("Varnhold.GameLogic.Logic.Modifiers.OnSpinModifier", "Varnhold.GameLogic")
      .Base<IGameModifier>()
      .Member<&OnSpinModifier::ToPerform>("ToPerform")
      .Tagged(LogicStateAttribute{GameLogicStateType::MidSpin});
}

void OnSpinModifierHandler::OnSignalReceived(const PreSpinEndedSignal& signal) {
  const IGameContext& spin = signal.Context;
  // Built from the container, game, player and events alone, so it carries nothing of the spin
  // while changes to the game still reach the same run.
  const GameContext run(spin.Container(), spin.Game(), spin.Player(), spin.EventsContainer());
  for (const OnSpinModifier& rule : GetAllRelevantModifiers(*spin.Game())) {
    // Only the outermost action is tested. A ForEveryEntityAction nested in another action gets
    // the run's context.
    rule.ToPerform->TryExecute(platform::Is<ForEveryEntityAction>(rule.ToPerform) ? spin : run, SourceType::Unknown);
  }
}

}  // namespace engine
