/*
 * Checks the actions that steer other actions (containers, loops, walks over the board,
 * try-or-otherwise) by how often, in what order and on which source and target they run their
 * sub-actions. A test hangs recording probes under the action, usually runs it with A as source
 * and B as target, then reads what the probes noted. Several values and conditions are scripted to
 * give a new answer per read, so the number and order of reads decide the result. Probe records
 * add up within a test unless they are cleared.
 */
#include "engine/logic/nodes/actions/control.h"

#include "engine/logic/nodes/actions/target_values.h"
#include "engine/logic/nodes/conditionals/entity_state.h"
#include "engine/logic/nodes/conditionals/positions.h"
#include "engine/logic/nodes/values/entity_numbers.h"
#include "engine/logic/spin/game_board_controller.h"
#include "engine/model/logic_states.h"
#include "platform/core/description.h"
#include "tests/support/recorded_checks.h"
#include "tests/support/scripted_values.h"
#include "tests/support/spin_bench.h"

namespace engine {

namespace {

using platform::Ref;
using testing::ElementsAre;
using testing::IsEmpty;

// An action that records how it was run.
struct Probe final : BaseAction {
  explicit Probe(bool acts = true, bool isEligible = true) : Acts(acts), IsEligible(isEligible) {}

  bool Acts;
  bool IsEligible;
  // Mutable because an action runs through a const method. Sources and Targets grow only inside a
  // spin and when that side is set, so they can be shorter than Runs.
  mutable std::vector<SourceType> Runs;
  mutable std::vector<InstanceId> Sources;
  mutable std::vector<InstanceId> Targets;

  bool IsActionEligible(const IGameContext&) const override { return IsEligible; }
  bool TryExecuteInternal(const IGameContext& context, SourceType sourceType) const override {
    Runs.push_back(sourceType);
    if (const auto spin = context.AsSpinContext()) {
      if (spin->Source()) Sources.push_back(spin->Source()->InstanceId());
      if (spin->Target()) Targets.push_back(spin->Target()->InstanceId());
    }
    // The run is noted before this answer, so a probe that reports doing nothing still shows that
    // it was reached.
    return Acts;
  }
};

// . B
// A .
struct ControlActions : testing::Test, SpinBench {
  ControlActions() : SpinBench({2, 2}) {}

  bool AOnB(const IGameLogicAction& action) {
    return action.TryExecute(ContextOf(At({0, 1}), At({1, 0})), SourceType::Entity);
  }

  // x counts columns and y counts rows from the top. A walk row by row therefore meets B before A,
  // which is the order expected further down.
  const InstanceId A = Place({0, 1}, 1).InstanceId;
  const InstanceId B = Place({1, 0}, 1).InstanceId;
  const Ref<Probe> Acting = Make<Probe>();
  const Ref<Probe> Idle = Make<Probe>(false);
};

TEST_F(ControlActions, ContainersRunEveryActionAndOnlyThePlainOnePassesOnTheCause) {
  BaseActionContainer plain;
  BaseSpinActionContainer spin;
  EXPECT_FALSE(plain.IsActionEligible(Context()));
  EXPECT_FALSE(AOnB(spin));

  plain.SubActions = spin.SubActions = {Acting, Idle};
  EXPECT_TRUE(AOnB(plain));
  EXPECT_TRUE(AOnB(spin));
  // Idle ran once under each container: the plain one handed on Entity, the spin one Unknown. Both
  // containers returned true because Acting did something; with Idle alone they return false.
  EXPECT_THAT(Idle->Runs, ElementsAre(SourceType::Entity, SourceType::Unknown));

  plain.SubActions = spin.SubActions = {Idle};
  EXPECT_FALSE(AOnB(plain));
  EXPECT_FALSE(AOnB(spin));
}

TEST_F(ControlActions, LoopsInLoopsShareOneLimit) {
  const auto nested = [&](int depth) {
    Ref<const IGameLogicAction> action = Acting;
    while (depth-- > 0) {
      const auto loop = Make<ForEveryEntityAction>();
      loop->SubActions = {action};
      action = loop;
    }
    return action;
  };
  // With two symbols on the board each level doubles the passes: two levels make 4 runs, 40 would
  // make 2^40. No single loop has more than two passes of its own, so the exception for 40 depends
  // on a count shared by all levels.
  EXPECT_THAT(FirstFailureOf(*nested(3), Services), testing::HasSubstr("ForEveryEntityAction"));
  // A saved run may contain actions that validation would refuse.
  EXPECT_THROW(AOnB(*nested(40)), platform::Exception);
  EXPECT_TRUE(AOnB(*nested(2)));
}

TEST_F(ControlActions, APlainContainerMayInsistOnAllOfItsActions) {
  const auto refusing = Make<Probe>(true, /*isEligible=*/false);
  BaseActionContainer container;
  container.SubActions = {Acting, refusing};
  EXPECT_TRUE(AOnB(container));
  container.EligibleOnlyIfAllSubActionsEligible = true;
  // One refusing action now blocks the whole container, so Acting stays at the single run it had
  // from the first call.
  EXPECT_FALSE(AOnB(container));
  EXPECT_EQ(Acting->Runs.size(), 1u);
  EXPECT_THAT(refusing->Runs, IsEmpty());
}

TEST_F(ControlActions, APlainContainerAsksItsConditionTwiceAndOnlyInASpin) {
  BaseActionContainer plain;
  BaseSpinActionContainer spin;
  plain.SubActions = spin.SubActions = {Acting};
  // The first answer lets the plain container pass as eligible, the second stops it when it
  // executes. A container that asked once would return true here.
  plain.Condition = When(InTurn(true, false));
  spin.Condition = When(InTurn(true, false));

  EXPECT_FALSE(AOnB(plain));
  EXPECT_THROW(plain.TryExecute(Context(), SourceType::Unknown), platform::Exception);
  // The spin container also works between spins. One read per run explains both results: true for
  // this run, false for the next.
  EXPECT_TRUE(spin.TryExecute(Context(), SourceType::Unknown));
  EXPECT_FALSE(AOnB(spin));
}

TEST_F(ControlActions, TargetsCanBeSwappedOrBeTheSource) {
  ActionWithSwappedSelfAndTarget swapped;
  swapped.Action = Acting;
  BaseSpinActionContainer onItself;
  onItself.SubActions = {Acting};
  onItself.PerformOnSourceItem = true;

  AOnB(swapped);
  AOnB(onItself);
  // The swapped run has B as source and A as target; the other keeps A as source and makes it the
  // target too.
  EXPECT_THAT(Acting->Sources, ElementsAre(B, A));
  EXPECT_THAT(Acting->Targets, ElementsAre(A, A));
}

TEST_F(ControlActions, ALoopCutsItsAmountAndRefusesToRunForever) {
  LoopAction loop;
  loop.SubActions = {Acting};
  // Fractions are cut, so 2.9 gives 2 passes. Negative, infinite and NaN amounts give none, and
  // neither does 3e9, which is beyond a 32-bit integer. A loop without a pass returns false.
  const std::pair<float, std::size_t> cases[] = {{2.9f, 2}, {-1.0f, 0}, {INFINITY, 0}, {NAN, 0}, {3e9f, 0}};
  for (const auto& [amount, passes] : cases) {
    Acting->Runs.clear();
    loop.LoopAmount = Constant(amount);
    EXPECT_EQ(AOnB(loop), passes > 0) << amount;
    EXPECT_EQ(Acting->Runs.size(), passes) << amount;
  }
  // 2e9 still fits a 32-bit integer, so it counts as a real amount and must be stopped by an
  // exception.
  loop.LoopAmount = Constant(2e9f);
  EXPECT_THROW(AOnB(loop), platform::Exception);
}

TEST_F(ControlActions, ALoopGoesOnAfterAPassWhoseConditionFails) {
  LoopAction loop;
  loop.SubActions = {Acting};
  // The amount has to be read once: a second read would give 0. The condition is asked before the
  // loop and then per pass, so passes 1 and 3 run and pass 2 is skipped without ending the loop.
  loop.LoopAmount = InTurn(3.0f, 0.0f);
  loop.Condition = When(InTurn(/* before the loop */ true, true, false, true));
  EXPECT_TRUE(AOnB(loop));
  EXPECT_EQ(Acting->Runs.size(), 2u);
}

TEST_F(ControlActions, WhileEndsAtItsLimitOrWithItsSource) {
  const auto always = InTurn(true);
  WhileAction repeat;
  repeat.Condition = always;
  repeat.GameLogicAction = Acting;
  EXPECT_TRUE(AOnB(repeat));
  EXPECT_EQ(Acting->Runs.size(), 10u);
  // A script repeats its last answer, so the condition stays true and the limit of 10 ends the
  // loop. Ten passes cost eleven reads.
  EXPECT_EQ(always->Reads, 11u);

  repeat.GameLogicAction =
      DoesAll({Idle, Does([](IGameSpinContext& context) { context.Logic().Destroy(context, context.Source()); })});
  EXPECT_TRUE(AOnB(repeat));
  EXPECT_EQ(Idle->Runs.size(), 1u);

  repeat.MaxIterations = 101;
  EXPECT_THAT(ChecksFailedBy(repeat, Services), ElementsAre("MaxIterations must be less than or equal to 100"));
}

TEST_F(ControlActions, OtherwiseRunsOnlyWhenTheTryHasDoneNothing) {
  TryOrOtherwiseAction either;
  either.TryAction = Acting;
  either.OtherwiseAction = Idle;
  EXPECT_TRUE(AOnB(either));
  EXPECT_THAT(Idle->Runs, IsEmpty());

  // A try that is not eligible counts as having done nothing. The result is then that of the other
  // action, here Idle's false.
  either.TryAction = Make<Probe>(true, /*isEligible=*/false);
  EXPECT_FALSE(AOnB(either));
  EXPECT_EQ(Idle->Runs.size(), 1u);
}

TEST_F(ControlActions, EveryCellIsVisitedRowByRowAndTheConditionChooses) {
  ForEveryCellAction everyCell;
  everyCell.SubActions = {Acting};
  EXPECT_TRUE(AOnB(everyCell));
  // Empty cells are visited too and show up with the empty id: upper left, B, A, lower right.
  EXPECT_THAT(Acting->Targets, ElementsAre(InstanceId::EmptyId, B, A, InstanceId::EmptyId));

  everyCell.SubActions = {Idle};
  everyCell.Condition = Make<IsEmptyCellCheck>();
  EXPECT_FALSE(AOnB(everyCell));
  // The condition is judged on the visited cell, which leaves the two empty ones, while the source
  // stays A.
  EXPECT_THAT(Idle->Sources, ElementsAre(A, A));

  // Between spins the board is empty.
  everyCell.TryExecute(Context(), SourceType::Unknown);
  // All four cells now pass the condition, on top of the 2 runs from the spin.
  EXPECT_EQ(Idle->Runs.size(), 2u + 4);
}

TEST_F(ControlActions, EveryEntityMeansTheSymbolsOnTheBoard) {
  Equip(DefineRelic());
  ForEveryEntityAction everyEntity;
  everyEntity.SubActions = {Acting};
  everyEntity.EntityType = EntityTargetType::All;
  EXPECT_TRUE(AOnB(everyEntity));
  // Nothing is on the board between spins, so there is nothing to visit. The final list covers all
  // three calls and still holds just B and A: the relic is not visited, not even for All.
  EXPECT_FALSE(everyEntity.TryExecute(Context(), SourceType::Unknown));
  everyEntity.EntityType = EntityTargetType::Items;
  EXPECT_FALSE(AOnB(everyEntity));
  EXPECT_THAT(Acting->Targets, ElementsAre(B, A));
}

TEST_F(ControlActions, WalksSurviveABoardThatGrowsUnderThem) {
  Game->MaxBoardSize.reset();
  const auto growTo = [this](SimpleVector2Int size) {
    return Does(
        [this, size](IGameSpinContext& context) { Get<GameBoardController>().ChangeBoardSize(context, size, false); });
  };
  ForEveryEntityAction everyEntity;
  // The board grows from inside the walk, during the first pass. Each symbol must still be visited
  // exactly once.
  everyEntity.SubActions = {growTo({3, 2}), Acting};
  AOnB(everyEntity);
  EXPECT_THAT(Acting->Targets, ElementsAre(B, A));

  ForEveryCellAction everyCell;
  everyCell.SubActions = {growTo({3, 3}), Idle};
  AOnB(everyCell);
  // The walk starts on fewer than 9 cells and grows the board in its first pass, yet it covers all
  // of the 3 x 3 board.
  EXPECT_EQ(Idle->Runs.size(), 9u);
}

struct BetweenSpins final : platform::Object {
  Ref<const platform::Object> Node;

  static void Describe(platform::Description<BetweenSpins>& type) {
    // The tag marks whatever hangs below as running outside a spin, and describing Node as a
    // member lets the constraint check reach it.
    type.Tagged(LogicStateAttribute{GameLogicStateType::OutOfSpin}).Member<&BetweenSpins::Node>("Node");
  }
};

TEST_F(ControlActions, NodesThatNeedABoardAreFoundInWhatRunsBetweenSpins) {
  platform::RegisterTypes<BetweenSpins>();
  const auto failuresOf = [&](Ref<const platform::Object> node) {
    BetweenSpins holder;
    holder.Node = std::move(node);
    RecordedChecks checks(Services);
    AssertLogicConstraints(checks, holder);
    return checks.Failures;
  };
  for (const auto& node : std::vector<Ref<const platform::Object>>{
           Make<ForEveryCellAction>(), Make<ForEveryEntityAction>(), Make<AddManaAction>(),
           Make<IncreaseMultiplierAction>(), Make<DistanceValueProvider>(), Make<IsAdjacentToConditional>(),
           Make<IsPartOfSeriesConditional>(), Make<IsSameRowConditional>(), Make<IsSameColumnConditional>()}) {
    // Exactly one failure is expected per node; the printed node tells which one broke the rule.
    EXPECT_THAT(failuresOf(node), ElementsAre(testing::HasSubstr("(MidSpin)"))) << node->ToString();
  }
  // The counterexample: changing a counter is allowed between spins, so the check does not refuse
  // every action.
  EXPECT_THAT(failuresOf(Make<ChangeCounterAction>()), IsEmpty());
}

}  // namespace

}  // namespace engine
