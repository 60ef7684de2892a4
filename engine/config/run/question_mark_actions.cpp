/*
 * Carries out what a chosen option does to the run: it hands over to a game action, runs a list of
 * actions, or takes random symbols from the inventory. Eligibility is asked beforehand, and
 * performing does not ask again. The actions share the state of the run, so each one in a list
 * sees what the earlier ones have left.
 */
#include "engine/config/run/question_mark_actions.h"

#include <algorithm>

#include "engine/config/run/eligible_symbols.h"
#include "engine/contracts/actions.h"
#include "engine/contracts/context.h"
#include "engine/foundations/game_container.h"
#include "engine/foundations/random_provider.h"
#include "engine/model/run/game.h"
#include "platform/core/description.h"

namespace engine {

using platform::Object;
using platform::Ptr;

// The interface passes no source along, so the game action is told Unknown. The caller does not
// learn whether the attempt succeeded.
void GameActionQuestionMarkAction::PerformAction(const IGameContext& context) const {
  ToPerform->TryExecute(context, SourceType::Unknown);
}

bool GameActionQuestionMarkAction::IsActionEligible(const IGameContext& context) const {
  return ToPerform->IsActionEligible(context);
}

void GameActionQuestionMarkAction::AssertSetupValidity(IAssertTool& assert, IGameContainer&,
                                                       Ptr<const Object> source) const {
  assert.AssertIntegrity(ToPerform, source, false);
}

void GameActionQuestionMarkAction::Describe(platform::Description<GameActionQuestionMarkAction>& type) {
  type.Named("Varnhold.Core.Data.Metadata.Stage.Events.StageEnd.QuestionMark.Actions.GameActionQuestionMarkAction",
             "Varnhold.Core.Data")
      .Member<&GameActionQuestionMarkAction::ToPerform>("ToPerform");
}

void CompoundQuestionMarkAction::PerformAction(const IGameContext& context) const {
  for (const auto& action : Actions) action->PerformAction(context);
}

// Each action is judged by the present state, not by what the earlier ones will leave. With 4
// removable symbols, removals of 2 and 3 are both eligible, although the second will find only 2
// symbols.
bool CompoundQuestionMarkAction::IsActionEligible(const IGameContext& context) const {
  return std::all_of(Actions.begin(), Actions.end(),
                     [&](const auto& action) { return action->IsActionEligible(context); });
}

void CompoundQuestionMarkAction::AssertSetupValidity(IAssertTool& assert, IGameContainer&,
                                                     Ptr<const Object> source) const {
  assert.AssertIntegrity(Actions, source, false);
}

void CompoundQuestionMarkAction::Describe(platform::Description<CompoundQuestionMarkAction>& type) {
  type.Named("Varnhold.Core.Data.Metadata.Stage.Events.StageEnd.QuestionMark.Actions.CompoundQuestionMarkAction",
             "Varnhold.Core.Data")
      .Member<&CompoundQuestionMarkAction::Actions>("Actions");
}

void RemoveRandomSymbolsQuestionMarkAction::PerformAction(const IGameContext& context) const {
  auto& random = context.Container().GetInstance<IRandomProvider>();
  Inventory& inventory = context.Game()->Inventory;
  // The ids are picked from one list before the first removal, so removing symbols does not
  // disturb the picks. A negative Amount counts as zero.
  for (const InstanceId id : random.PickRandom(GetRemovableSymbols(context), std::max(Amount, 0))) {
    inventory.RemoveSymbol(inventory.GetSymbolByInstanceId(id));
  }
}

bool RemoveRandomSymbolsQuestionMarkAction::IsActionEligible(const IGameContext& context) const {
  // The signed size keeps the comparison correct for a negative Amount, which would turn into a
  // huge number next to an unsigned size. With 3 removable symbols, an Amount of 3 is allowed and
  // 4 is not.
  return std::ssize(GetRemovableSymbols(context)) >= Amount;
}

void RemoveRandomSymbolsQuestionMarkAction::AssertSetupValidity(IAssertTool& assert, IGameContainer&,
                                                                Ptr<const Object> source) const {
  // Amount starts at 0, so this also catches content that leaves it out.
  assert.IsTrue(Amount > 0, "Amount must be greater than 0.", source);
}

void RemoveRandomSymbolsQuestionMarkAction::Describe(
    platform::Description<RemoveRandomSymbolsQuestionMarkAction>& type) {
  type.Named(
          "Varnhold.Core.Data.Metadata.Stage.Events.StageEnd.QuestionMark.Actions."
          "RemoveRandomSymbolsQuestionMarkAction",
          "Varnhold.Core.Data")
      .Member<&RemoveRandomSymbolsQuestionMarkAction::Amount>("Amount");
}

}  // namespace engine
