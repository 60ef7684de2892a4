/*
 * Runs other actions repeatedly, as alternatives or on other targets. Each class relies on its
 * base class to check eligibility first, then passes on or builds a context and calls the held
 * actions, directly or through the container's routine. The loops combine the results, so one
 * effective pass is enough to report success. Every loop creates a Repetition before it starts and
 * counts each pass before running it, so nested loops use up a common limit and end with an
 * exception instead of running on.
 */
#include "engine/logic/nodes/actions/control.h"

#include "engine/logic/spin/entity_logic_decorator.h"
#include "engine/model/board/board.h"
#include "engine/model/context/spin_context.h"
#include "engine/model/enumerations/run_types.h"
#include "engine/model/logic_states.h"
#include "platform/core/description.h"
#include "platform/core/visit_records.h"

namespace engine {

using platform::Description;
using platform::Object;
using platform::Ptr;

bool LoopAction::TryExecuteInternal(const IGameContext& context, SourceType sourceType) const {
  // The amount is read once, so a pass can't change how many follow. 3.7 gives 3 passes.
  // BaseAction::TryExecute has already tested the condition: if it fails there, no pass runs;
  // otherwise each pass tests it again, which makes 1 + 3 = 4 evaluations.
  const std::int32_t passes = ToRepetitions(LoopAmount->Get(context));
  bool didAct = false;
  const Repetition repetition;
  for (std::int32_t i = 0; i < passes; ++i) {
    repetition.Count();
    didAct |= TryExecuteContainer(context, sourceType);
  }
  return didAct;
}

void LoopAction::AssertSetupValidity(IAssertTool& assert, IGameContainer& container, Ptr<const Object> source) const {
  BaseActionContainer::AssertSetupValidity(assert, container, source);
  assert.IsNotNull(LoopAmount, "", source);
  assert.AssertIntegrity(LoopAmount, source, false);
}

void LoopAction::Describe(Description<LoopAction>& type) {
  type.Named("Varnhold.GameLogic.Logic.Nodes.Actions.LoopAction", "Varnhold.GameLogic")
      .Base<BaseActionContainer>()
      .Member<&LoopAction::LoopAmount>("LoopAmount");
}

bool WhileAction::TryExecuteInternal(IGameSpinContext& context) const {
  bool didAct = false;
  const Repetition repetition;
  // The condition comes before the limit, so it is evaluated once more after the last permitted
  // pass: with the default of 10 and a condition that stays true, there are 11 evaluations and 10
  // passes.
  for (std::int32_t i = 0; Condition->Get(context) && i < MaxIterations; ++i) {
    repetition.Count();
    // Tested in every pass, since the action may destroy its own source. What earlier passes did
    // is still reported.
    if (context.Source()->State == SymbolStateType::Destroyed) break;
    didAct |= GameLogicAction->TryExecute(context, SourceType::Unknown);
  }
  return didAct;
}

void WhileAction::AssertSetupValidity(IAssertTool& assert, IGameContainer&, Ptr<const Object> source) const {
  assert.AssertIntegrity(Condition, source, false);
  assert.AssertIntegrity(GameLogicAction, source, false);
  assert.IsTrue(MaxIterations > 0, "MaxIterations must be greater than 0", source);
  // Nested loops can reach the limit of Repetition even within this range: 100 passes around 100
  // need 100 * (1 + 100) = 10,100 counts, so they throw.
  assert.IsTrue(MaxIterations <= 100, "MaxIterations must be less than or equal to 100", source);
}

void WhileAction::Describe(Description<WhileAction>& type) {
  type.Named("Varnhold.GameLogic.Logic.Nodes.Actions.WhileAction", "Varnhold.GameLogic")
      .Base<BaseSpinAction>()
      .Member<&WhileAction::Condition>("Condition")
      .Member<&WhileAction::GameLogicAction>("GameLogicAction")
      .Member<&WhileAction::MaxIterations>("MaxIterations");
}

bool TryOrOtherwiseAction::TryExecuteInternal(IGameSpinContext& context) const {
  // The alternative runs only when the first action returns false, be it ineligible or without
  // effect. Nothing is undone in between.
  return TryAction->TryExecute(context, SourceType::Unknown) ||
         OtherwiseAction->TryExecute(context, SourceType::Unknown);
}

void TryOrOtherwiseAction::AssertSetupValidity(IAssertTool& assert, IGameContainer&, Ptr<const Object> source) const {
  assert.IsNotNull(TryAction, "[TryOrOtherwiseAction] TryAction is null", source);
  assert.IsNotNull(OtherwiseAction, "[TryOrOtherwiseAction] OtherwiseAction is null", source);
  assert.AssertIntegrity(TryAction, source, false);
  assert.AssertIntegrity(OtherwiseAction, source, false);
}

void TryOrOtherwiseAction::Describe(Description<TryOrOtherwiseAction>& type) {
  type.Named("Varnhold.GameLogic.Logic.Nodes.Actions.TryOrOtherwiseAction", "Varnhold.GameLogic")
      .Base<BaseSpinAction>()
      .Member<&TryOrOtherwiseAction::TryAction>("TryAction")
      .Member<&TryOrOtherwiseAction::OtherwiseAction>("OtherwiseAction");
}

bool ActionWithSwappedSelfAndTarget::TryExecuteInternal(IGameSpinContext& context) const {
  // The first argument becomes the source and the second the target, so the old target now acts on
  // the old source.
  return Action->TryExecute(context.CreateNewContext(context.Target(), context.Source()), SourceType::Unknown);
}

void ActionWithSwappedSelfAndTarget::AssertSetupValidity(IAssertTool& assert, IGameContainer&,
                                                         Ptr<const Object> source) const {
  // The action's own checks are not run, because they would assume that the record which holds the action is its
  // source.
  assert.IsNotNull(Action, "", source);
}

void ActionWithSwappedSelfAndTarget::Describe(Description<ActionWithSwappedSelfAndTarget>& type) {
  type.Named("Varnhold.GameLogic.Logic.Nodes.Actions.ActionWithSwappedSelfAndTarget", "Varnhold.GameLogic")
      .Base<BaseSpinAction>()
      .Member<&ActionWithSwappedSelfAndTarget::Action>("Action");
}

bool ForEveryCellAction::TryExecuteInternal(IGameSpinContext& context) const {
  const auto& cells = context.Board()->Cells();
  bool didAct = false;
  const Repetition repetition;
  // Uses an index and asks for the size in each round, because a sub-action may add cells, and
  // growth can invalidate iterators.
  for (std::size_t i = 0; i < cells.size(); ++i) {
    repetition.Count();
    // Each cell gets its own context, so ExecuteContainer evaluates the condition against that
    // cell.
    didAct |= ExecuteContainer(GameSpinContext(context, nullptr, GetEntityOrEmpty(*cells[i], context)));
  }
  return didAct;
}

void ForEveryCellAction::Describe(Description<ForEveryCellAction>& type) {
  type.Named("Varnhold.GameLogic.Logic.Nodes.Actions.ForEveryCellAction", "Varnhold.GameLogic")
      .Base<BaseSpinActionContainer>()
      .Tagged(LogicConstraintAttribute{GameLogicStateType::MidSpin});
}

bool ForEveryEntityAction::TryExecuteInternal(IGameSpinContext& context) const {
  // All visits the same cells as Symbols, while Items ends here without a pass.
  if (EntityType != EntityTargetType::Symbols && EntityType != EntityTargetType::All) return false;
  bool didAct = false;
  const Repetition repetition;
  // The span contains only the cells that exist now, even if the board grows during the loop.
  for (const Cell* const cell : std::span(context.Board()->Cells())) {
    // Read when the cell's turn comes, so a symbol that an earlier pass put into a later cell is
    // visited. Empty cells do not count towards the limit.
    if (!cell->Entity) continue;
    repetition.Count();
    didAct |= ExecuteContainer(GameSpinContext(context, nullptr, cell->Entity));
  }
  return didAct;
}

void ForEveryEntityAction::AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                                               Ptr<const Object> source) const {
  BaseSpinActionContainer::AssertSetupValidity(assert, container, source);
  // Two levels of nesting visit every pair of symbols, which is as much as a spin can afford.
  platform::VisitRecords(*this, [&](std::span<const platform::ObjectView> path) {
    // Counts how often the path holds the record it starts with. With 20 symbols and no condition,
    // two levels take 20 * (1 + 20) = 420 passes, and a third would raise that to 20 * (1 + 420) =
    // 8,420.
    const auto depth = std::ranges::count(path, path.front().Record, &platform::ObjectView::Record);
    assert.IsTrue(depth <= 2, "[ForEveryEntityAction] SubActions may hold it again only once", source);
  });
}

void ForEveryEntityAction::Describe(Description<ForEveryEntityAction>& type) {
  type.Named("Varnhold.GameLogic.Logic.Nodes.Actions.ForEveryEntityAction", "Varnhold.GameLogic")
      .Base<BaseSpinActionContainer>()
      .Member<&ForEveryEntityAction::EntityType>("EntityType")
      .Tagged(LogicConstraintAttribute{GameLogicStateType::MidSpin});
}

}  // namespace engine
