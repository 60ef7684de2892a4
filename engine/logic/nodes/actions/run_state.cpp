/*
 * Changes values that belong to the run as a whole. Luck goes through the spin's game logic and
 * the board size through GameBoardController, while the stage balance is written in place in
 * StageData and modifiers are registered with the run's ActiveModifiers. The luck action needs a
 * spin context; the others work from the plain game context.
 */
#include "engine/logic/nodes/actions/run_state.h"

#include "engine/foundations/debug.h"
#include "engine/foundations/game_container.h"
#include "engine/foundations/math_utils.h"
#include "engine/logic/spin/game_board_controller.h"
#include "engine/logic/spin/game_logic.h"
#include "engine/model/run/game.h"
#include "platform/core/description.h"

namespace engine {

using platform::Description;
using platform::Object;
using platform::Ptr;

bool IncreaseLuckAction::TryExecuteInternal(IGameSpinContext& context) const {
  // Nothing to add counts as nothing done, so the action reports failure. A negative amount does
  // get past this test.
  if (AmountToAdd->Get(context) == 0) return false;
  context.Logic().IncreaseLuck(context, AmountToAdd->Get(context));
  return true;
}

void IncreaseLuckAction::Describe(Description<IncreaseLuckAction>& type) {
  type.Named("Varnhold.GameLogic.Logic.Nodes.Actions.IncreaseLuckAction", "Varnhold.GameLogic")
      .Base<BaseSpinAction>()
      .Member<&IncreaseLuckAction::AmountToAdd>("AmountToAdd");
}

bool ChangeBoardSizeAction::TryExecuteInternal(const IGameContext& context, SourceType) const {
  // The controller's handling of the request does not affect the result: the action reports
  // success once the call returns.
  context.Container().GetInstance<GameBoardController>().ChangeBoardSize(context, BoardSize, ShouldForceChange);
  return true;
}

void ChangeBoardSizeAction::AssertSetupValidity(IAssertTool& assert, IGameContainer&, Ptr<const Object> source) const {
  // Each dimension is asserted separately, so the message names the one that is wrong: a size of 5
  // by 0 fails only on y.
  assert.IsTrue(BoardSize.x > 0, "BoardSize.x > 0", source);
  assert.IsTrue(BoardSize.y > 0, "BoardSize.y > 0", source);
}

void ChangeBoardSizeAction::Describe(Description<ChangeBoardSizeAction>& type) {
  type.Named("Varnhold.GameLogic.Logic.Nodes.Actions.ChangeBoardSizeAction", "Varnhold.GameLogic")
      .Member<&ChangeBoardSizeAction::BoardSize>("BoardSize")
      .Member<&ChangeBoardSizeAction::ShouldForceChange>("ShouldForceChange");
}

bool AddStageBalanceAction::IsActionEligible(const IGameContext& context) const {
  // Paying the whole balance is allowed: with a balance of 10, an amount of -10 leaves 0 and
  // passes, while -11 does not.
  return context.Game()->StageData.Balance + AmountToAdd->Get(context) >= 0;
}

bool AddStageBalanceAction::TryExecuteInternal(const IGameContext& context, SourceType) const {
  // Returning here leaves the balance untouched, and the caller learns from the result that
  // nothing was paid.
  if (!IsActionEligible(context)) return false;
  const std::int32_t amount = AmountToAdd->Get(context);
  context.Game()->StageData.Balance += amount;
  return true;
}

void AddStageBalanceAction::AssertSetupValidity(IAssertTool& assert, IGameContainer&, Ptr<const Object> source) const {
  assert.AssertIntegrity(AmountToAdd, source, false);
}

void AddStageBalanceAction::Describe(Description<AddStageBalanceAction>& type) {
  type.Named("Varnhold.GameLogic.Logic.Nodes.Actions.AddStageBalanceAction", "Varnhold.GameLogic")
      .Member<&AddStageBalanceAction::AmountToAdd>("AmountToAdd");
}

bool MultiplyBalanceAction::TryExecuteInternal(const IGameContext& context, SourceType) const {
  // Taken by reference, so the assignment below changes the run's own balance.
  std::int64_t& balance = context.Game()->StageData.Balance;
  // The product is cut to a whole number, so a fraction is lost: a balance of 7 with a ratio of
  // 0.5 gives 3.5, which is stored as 3.
  balance = CutToWhole<std::int64_t>(static_cast<float>(balance) * NewBalanceRatio);
  return true;
}

void MultiplyBalanceAction::AssertSetupValidity(IAssertTool& assert, IGameContainer&, Ptr<const Object> source) const {
  assert.IsTrue(NewBalanceRatio >= 0, "NewBalanceRatio > 0", source);
}

void MultiplyBalanceAction::Describe(Description<MultiplyBalanceAction>& type) {
  type.Named("Varnhold.GameLogic.Logic.Nodes.Actions.MultiplyBalanceAction", "Varnhold.GameLogic")
      .Member<&MultiplyBalanceAction::NewBalanceRatio>("NewBalanceRatio");
}

bool ActivateGameModifierAction::TryExecuteInternal(const IGameContext& context, SourceType) const {
  // A modifier with an empty Id is not looked up here and goes straight to RegisterModifier. One
  // that is found to be active already is logged as an error and not registered a second time.
  GameModifiers& active = context.Game()->ActiveModifiers;
  // A run that was loaded holds a copy of the modifier, which RegisterModifier alone would not recognise.
  if (!Modifier->Id.IsEmpty() && active.IsActive(*Modifier)) {
    context.Container().GetInstance<IDebug>().Log(
        "Attempted to register a modifier more than once: " + Modifier->ToString(), DebugMessageType::Error);
  } else {
    active.RegisterModifier(context, Modifier);
  }
  // A duplicate is reported as success too, so callers cannot tell from the result whether the
  // modifier was new.
  return true;
}

void ActivateGameModifierAction::AssertSetupValidity(IAssertTool& assert, IGameContainer&,
                                                     Ptr<const Object> source) const {
  assert.AssertIntegrity(Modifier, source, false);
}

void ActivateGameModifierAction::Describe(Description<ActivateGameModifierAction>& type) {
  type.Named("Varnhold.GameLogic.Logic.Nodes.Actions.ActivateGameModifierAction", "Varnhold.GameLogic")
      .Member<&ActivateGameModifierAction::Modifier>("Modifier");
}

}  // namespace engine
