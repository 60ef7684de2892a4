/*
 * Checks when rules act, which are modifiers that perform an action at some moment of the run. The
 * fixture builds rules whose action notes its name in `Acts`. The tests then send signals, spin or
 * set stage numbers by hand, and compare the notes. TakeActs() empties the list, so a check covers
 * what happened since the one before. Where the effect itself matters, the tests use engine
 * actions and look at tokens, gains or counters.
 */
#include "engine/logic/modifiers/rules/every_signal.h"
#include "engine/logic/modifiers/rules/on_spin.h"
#include "engine/logic/modifiers/rules/run_rules.h"
#include "engine/logic/modifiers/rules/stage_number.h"
#include "engine/logic/modifiers/temporal_stage.h"
#include "engine/logic/nodes/actions/control.h"
#include "engine/logic/nodes/actions/payments.h"
#include "engine/logic/nodes/actions/target_values.h"
#include "engine/model/requests/pick_entity_request.h"
#include "engine/model/run/entity_pick.h"
#include "engine/model/run/input_states.h"
#include "tests/engine/logic/modifiers/modifier_bench.h"

namespace engine {
namespace {

using platform::Ref;
using testing::ElementsAre;

struct Rules : ModifierBench {
  // An action that writes its name and the source that it gets into `Acts`.
  Ref<const BaseActionContainer> Noting(std::string name) {
    struct Note final : BaseAction {
      std::function<void(SourceType)> Write;
      bool TryExecuteInternal(const IGameContext&, SourceType source) const override {
        Write(source);
        return true;
      }
    };
    const auto note = Make<Note>();
    // The lambda keeps a pointer to the fixture, so the action must not run after the fixture is
    // gone.
    note->Write = [this, name](SourceType source) {
      Acts.push_back(source == SourceType::Unknown ? name : name + " from " + platform::ToString(source));
    };
    return Holding(note);
  }
  static Ref<const BaseActionContainer> Holding(Ref<const IGameLogicAction> action) {
    const auto container = Make<BaseActionContainer>();
    container->SubActions = {std::move(action)};
    return container;
  }
  template <class Kind>
  Ref<Kind> Rule(std::string name) {
    const auto rule = New<Kind>();
    // Only some kinds pass their source on to the action. With it set here, the notes show which
    // ones do.
    rule->Source = SourceType::Tournament;
    rule->ToPerform = Noting(std::move(name));
    return rule;
  }
  std::vector<std::string> TakeActs() { return std::exchange(Acts, {}); }

  std::vector<std::string> Acts;
};

TEST_F(Rules, ActAtTheirMomentsInTheOrderOfTheirKinds) {
  const auto everyStage = Rule<EveryStageAmountModifier>("every");
  everyStage->Amount = Constant(1);
  const auto firstStage = Rule<OnStageNumberStartedModifier>("first");
  firstStage->StageNumber = 1;
  // Index 0 is stage 1, so otherwise this rule would act as soon as it is added.
  firstStage->ActivateImmediatelyIfRegisteredInRelevantStage = false;
  const auto forOneStage = New<TemporalStageGameModifier>();
  // The wrapper adds these two when a stage starts. For the first rule that start is then already
  // past, while the payment at the end of the stage is still to come.
  forOneStage->Modifiers = {Rule<OnStageStartedModifier>("too late"), Rule<PostStagePaymentModifier>("just in time")};
  Add(forOneStage);
  Add(Rule<PostStagePaymentModifier>("paid"));
  Add(Rule<OnStageStartedModifier>("started"));
  Add(Rule<OnNewGameStartedModifier>("new"));
  Add(everyStage);
  Add(firstStage);

  Send<NewGameStartedSignal>();
  StartStage();
  CompleteStage();
  // The order is not that of the calls to Add. Among the payment rules it is that of joining:
  // "paid" joined before the stage, the wrapped one at its start.
  EXPECT_THAT(TakeActs(), ElementsAre("new", "first", "started from Tournament", "every", "paid", "just in time"));

  ++Game->StageData.StageMetaDataIndex;
  StartStage();
  CompleteStage();
  EXPECT_THAT(TakeActs(), ElementsAre("started from Tournament", "every", "paid"));
}

TEST_F(Rules, ForAStageNumberActOnJoiningUnlessTheirMomentIsAheadOrItsSpinIsOver) {
  // The rule is for stage 3. At stage 5 it acts on joining, although more spins are played than
  // its spin number. In stage 3 itself a rule for spin 2 still acts with 2 spins played, but not
  // with 3.
  const struct {
    std::int32_t Stage, SpinsPlayed;
    std::optional<std::int32_t> Spin;
    bool AtOnce;
    std::size_t Acts;
  } cases[] = {{2, 0, {}, true, 0},  {3, 4, {}, true, 1}, {5, 3, 2, true, 1},
               {5, 0, {}, false, 0}, {3, 2, 2, true, 1},  {3, 3, 2, true, 0}};
  for (const auto& test : cases) {
    Game->StageData.StageMetaDataIndex = test.Stage - 1;
    Game->StageData.CurrentStageSpinNumber = test.SpinsPlayed;
    const auto rule = Rule<OnStageNumberStartedModifier>("third");
    rule->StageNumber = 3;
    rule->spinNumber = test.Spin;
    rule->ActivateImmediatelyIfRegisteredInRelevantStage = test.AtOnce;
    Add(rule);
    // No signal is sent, so an act can come only from joining. The rules of earlier rounds stay
    // registered but silent.
    EXPECT_EQ(TakeActs().size(), test.Acts) << &test - cases;
  }
}

TEST_F(Rules, ForASpinOfAStageWaitForJustThatSpin) {
  const auto rule = Rule<OnStageNumberStartedModifier>("now");
  rule->StageNumber = 2;
  rule->spinNumber = 2;
  Add(rule);
  for (std::int32_t stage = 1; stage <= 3; ++stage) {
    // Only signals and spins are sent here, so the test has to set the stage index and the spin
    // count that the rule compares.
    Game->StageData.StageMetaDataIndex = stage - 1;
    Game->StageData.CurrentStageSpinNumber = 0;
    StartStage();
    for (std::int32_t spin = 1; spin <= 3; ++spin) {
      Spin();
      // The condition converts to 1 or 0. So this demands one act on the second spin of stage 2,
      // and none on the other eight spins.
      EXPECT_EQ(TakeActs().size(), stage == 2 && spin == 2) << stage << ", " << spin;
    }
  }
}

TEST_F(Rules, EveryFewSpinsCountOnAfterAReloadAndAnewAfterLeaving) {
  const auto rule = New<EverySpinAmountModifier>();
  // The run is written to JSON and read back, which the std::function in a noting action would not
  // survive.
  const auto token = Make<AddRerollTokens>();
  rule->ToPerform = token;
  const auto tokensAfter = [&](int spins) {
    GainsOfSpins(spins);
    return Game->Inventory.RerollTokens;
  };
  Add(rule);
  EXPECT_EQ(tokensAfter(2), 0);
  // The rule acts on each third spin by default. Two spins are counted before the reload, so one
  // more earns a token. The next five end at spin 8 and earn one more, at spin 6.
  ReadRunBack();
  EXPECT_EQ(tokensAfter(1), 1);
  EXPECT_EQ(tokensAfter(5), 2);

  // The reloaded run holds its own copy of the rule, so it can't be found by address. The two
  // spins counted since the last token must go with it, or the first spin below would already earn
  // one.
  Remove(*rule);
  Add(rule);
  EXPECT_EQ(tokensAfter(2), 2);
  EXPECT_EQ(tokensAfter(1), 3);
}

TEST_F(Rules, OnlyAnActionForEveryEntityGetsTheSpinsBoard) {
  Place({0, 0}, 1);
  Place({1, 0}, 1);
  const auto pay = Make<AddManaAction>();
  pay->Value = Constant(2);
  const auto payAll = Make<ForEveryEntityAction>();
  payAll->SubActions = {pay};
  for (const auto& action : ActionList{payAll, Holding(payAll)}) {
    const auto rule = New<OnSpinModifier>();
    rule->ToPerform = action;
    Add(rule);
    // The symbols give 1 + 1 and the bare action adds 2 for each of them, which makes 6. In the
    // second round that rule is still active, and the new one adds nothing because its action sits
    // in a container. Otherwise the spin would gain 10.
    EXPECT_EQ(Spin(), 6);
  }
}

TEST_F(Rules, ForPicksActOnWhatWasPicked) {
  const Symbol& symbol = Place({0, 0}, 1);
  const auto count = Make<ChangeCounterAction>();
  count->ToAdd = Constant(4);
  const auto rule = New<OnEntityPickModifier>();
  rule->ToPerform = Holding(count);
  Add(rule);
  EntityPickInputState picker;
  picker.PickMetadata = Make<SymbolPickEventMetadata>();

  // A skipped pick comes with a null entity, so the rule has nothing to act on.
  Send<EntityPickedSignal>(PickEntityRequest{PickActionType::Skip}, nullptr, picker);
  Send<EntityPickedSignal>(PickEntityRequest{}, InPlay(symbol), picker);
  EXPECT_EQ(symbol.Counter(), 4);
}

TEST_F(Rules, ThatShareAnActionDontGoTogether) {
  const auto chosen = Rule<OnStageStartedModifier>("one");
  const std::vector<Ref<const IGameModifier>> selected{chosen};
  const auto other = Rule<PostStagePaymentModifier>("one");
  EXPECT_TRUE(other->IsEligibleForPicking(selected, Context()));
  // Equal names did no harm above, because the two notes are separate action objects. Sharing one
  // object rules the pair out, even in another container and on another kind of rule.
  other->ToPerform = Holding(chosen->ToPerform->SubActions[0]);
  EXPECT_FALSE(other->IsEligibleForPicking(selected, Context()));
}

}  // namespace
}  // namespace engine
