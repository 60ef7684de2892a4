/*
 * Checks which symbols the question mark events may act on, when an option may be chosen, what
 * choosing it does, and which options an advert may grant. Builders wrap actions into options, and
 * options may hold further options. A test asks IsChoiceEligible first and then calls
 * PerformChoice, reading the effect from the inventory or from the queue of input states. Actions
 * that add currency serve as counters, since one execution adds exactly 1. The advert rules are
 * checked through the integrity assertions instead, without performing anything.
 */
#include "engine/config/run/question_mark.h"

#include "engine/config/entities/booster_pack.h"
#include "engine/config/entities/symbol_metadata.h"
#include "engine/config/run/eligible_symbols.h"
#include "engine/config/run/question_mark_actions.h"
#include "engine/config/run/question_mark_options.h"
#include "engine/contracts/actions.h"
#include "engine/foundations/assert_exception.h"
#include "engine/logic/run/open_questions.h"
#include "engine/model/entity/meta_components.h"
#include "engine/model/primitives/constant_providers.h"
#include "engine/model/run/input_states.h"
#include "tests/support/game_bench.h"

namespace engine {
namespace {

using platform::Guid;
using platform::Make;
using platform::Ptr;
using platform::Ref;
using Ids = std::vector<InstanceId>;

// The rules for adverts recognise an action by the end of its name.
struct TestAddInGameCurrencyAction : IGameLogicAction {
  bool TryExecute(const IGameContext& context, SourceType) const override {
    ++context.Game()->Inventory.InGameCurrencyAmount;
    return true;
  }
  void AssertSetupValidity(IAssertTool&, IGameContainer&, Ptr<const platform::Object>) const override {}
};
// Does the same as its base, but its name lacks the ending that the advert rules look for, so it
// must be refused.
struct Theft final : TestAddInGameCurrencyAction {};

// Returns a new id on each call, which lets a test tell whether the provider was asked once per
// pick or once for them all.
struct AnyBooster final : IBoosterIdProvider {
  Guid Get(const IGameContext&) const override { return Guid::New(); }
  void AssertSetupValidity(IAssertTool&, IGameContainer&, Ptr<const platform::Object>) const override {}
};

template <class GameAction = TestAddInGameCurrencyAction>
Ref<const IQuestionMarkAction> Pay() {
  const auto action = Make<GameActionQuestionMarkAction>();
  action->ToPerform = Make<GameAction>();
  return action;
}

Ref<const IQuestionMarkAction> Remove(std::int32_t amount) {
  const auto action = Make<RemoveRandomSymbolsQuestionMarkAction>();
  action->Amount = amount;
  return action;
}

Ref<const IQuestionMarkAction> Compound(std::vector<Ref<const IQuestionMarkAction>> actions) {
  const auto action = Make<CompoundQuestionMarkAction>();
  action->Actions = std::move(actions);
  return action;
}

Ref<const QuestionMarkOptionMetadata> Plain(Ref<const IQuestionMarkAction> action) {
  const auto option = Make<QuestionMarkOptionMetadata>();
  option->ToPerform = action;
  return option;
}

// The weights of 1000 to 1 make the first option win nearly every draw in which both take part. A
// test that sees the second one performed has therefore shown that the first was left out.
Ref<const QuestionMarkOrOptionMetadata> Either(Ref<const IQuestionMarkAction> likely,
                                               Ref<const IQuestionMarkAction> unlikely) {
  using Weighted = QuestionMarkOrOptionMetadata::WeightedOption;
  const auto option = Make<QuestionMarkOrOptionMetadata>();
  option->Options = {Make<Weighted>(1000.0f, Plain(likely)), Make<Weighted>(1.0f, Plain(unlikely))};
  return option;
}

// The five real symbols have ids 1 to 5 in the order they are added; the empty one does not use up
// any of these and is in none of the lists. Symbol 5 is in none either, because its entity id
// matches no known symbol.
TEST(EligibleSymbols, EachOfferHasItsOwnConditions) {
  GameBench bench;
  const auto upgradable = [](SymbolEntityMetadata& symbol) { symbol.UpgradedOverriddenValue = Constant(2); };
  bench.OwnNewSymbol(upgradable);
  bench.Game->Inventory.AddEmptySymbol();
  Symbol& improved = bench.OwnNewSymbol(upgradable);
  // Symbol 2 is already boosted and upgraded, which rules it out for both of those but not for
  // copying or random replacement.
  improved.References = SymbolMetadataReferences(improved.TypeId(), Guid::New(), true);
  // Symbol 3 can be upgraded and copied, but not boosted or replaced.
  bench.OwnNewSymbol([&](SymbolEntityMetadata& symbol) {
    upgradable(symbol);
    symbol.RemovalType = SymbolRemovalType::NonRemovable;
    symbol.IsBoostable = false;
  });
  // Symbol 4 has no upgraded value and may not be copied. Being Legendary, it has no higher rarity
  // to be bumped to, though a plain random replacement still accepts it.
  bench.OwnNewSymbol([](SymbolEntityMetadata& symbol) {
    symbol.Rarity = RarityType::Legendary;
    symbol.Components->Add(Make<NonDuplicatableComponent>());
  });
  bench.OwnNewSymbol().References.SetEntityId(Guid::New());

  const GameContext context = bench.Context();
  EXPECT_EQ(GetDuplicableSymbols(context), (Ids{1, 2, 3}));
  EXPECT_EQ(GetBoostableSymbols(context), (Ids{1, 4}));
  EXPECT_EQ(GetUpgradableSymbols(context), (Ids{1, 3}));
  EXPECT_EQ(GetEligibleSymbols(context, ReplacementStrategyType::RandomSymbol), (Ids{1, 2, 4}));
  EXPECT_EQ(GetEligibleSymbols(context, ReplacementStrategyType::RandomWithBumpedRarity), (Ids{1, 2}));
  // Replacing by an upgrade needs a symbol that is both upgradable and removable: of 1 and 3, only
  // 1 can be removed.
  EXPECT_EQ(GetEligibleSymbols(context, ReplacementStrategyType::UpgradeSymbol), Ids{1});
}

struct QuestionMarkOptions : testing::Test, GameBench {
  QuestionMarkOptions() {
    for (int i = 0; i < 3; ++i) OwnNewSymbol();
  }
};

TEST_F(QuestionMarkOptions, TheSecondOfTwoRemovalsTakesWhatIsLeft) {
  OwnNewSymbol([](SymbolEntityMetadata& symbol) { symbol.RemovalType = SymbolRemovalType::Indestructible; });
  // There are four symbols, but the indestructible one does not count, so removing 4 is
  // impossible. One impossible action blocks the whole compound, even though Pay could run.
  EXPECT_FALSE(Plain(Compound({Pay(), Remove(4)}))->IsChoiceEligible(Context()));

  // Each removal is checked on its own against the three removable symbols, so 2 and 2 pass. When
  // performed, the first takes two, the second takes the one that is left, and Pay still runs.
  // Only the indestructible symbol, id 4, remains.
  const auto option = Plain(Compound({Remove(2), Remove(2), Pay()}));
  ASSERT_TRUE(option->IsChoiceEligible(Context()));
  option->PerformChoice(Context());
  ASSERT_EQ(Game->Inventory.Symbols().size(), 1u);
  EXPECT_EQ(Game->Inventory.Symbols()[0]->InstanceId, InstanceId(4));
  EXPECT_EQ(Game->Inventory.InGameCurrencyAmount, 1);
}

// Options are checked again just before each is performed, unlike the actions of a compound. The
// first removal leaves one symbol, so the second, which needs two, is skipped whole instead of
// taking that one. Pay still runs.
TEST_F(QuestionMarkOptions, AllOfSeveralSkipsWhatEarlierOnesMadeIneligible) {
  QuestionMarkAndOptionMetadata option;
  option.Options = {Plain(Remove(2)), Plain(Remove(2)), Plain(Pay())};
  ASSERT_TRUE(option.IsChoiceEligible(Context()));
  option.PerformChoice(Context());
  EXPECT_EQ(Game->Inventory.Symbols().size(), 1u);
  EXPECT_EQ(Game->Inventory.InGameCurrencyAmount, 1);
  // Pay alone would still be possible, but one ineligible option makes the entire set ineligible.
  EXPECT_FALSE(option.IsChoiceEligible(Context()));
}

TEST_F(QuestionMarkOptions, NobodyGivesSymbolsAwayForAChoiceAmongNone) {
  const auto upgrade = Make<QuestionMarkReplaceSymbolsOptionMetadata>();
  upgrade->NumberOfSymbolsToReplace = 1;
  const auto copy = Make<QuestionMarkDuplicateOptionMetadata>();
  using Options = std::vector<Ref<const BaseQuestionMarkOptionMetadata>>;
  // The set must leave enough symbols for the picks that follow. From three symbols, removing 2
  // leaves one to copy, while removing 3 leaves none. The picks of two upgrades add up: removing 1
  // leaves the two they need, removing 2 leaves only one.
  const std::pair<Options, bool> cases[] = {{{Plain(Remove(2)), copy}, true},
                                            {{Plain(Remove(3)), copy}, false},
                                            {{Plain(Remove(1)), upgrade, upgrade}, true},
                                            {{Plain(Remove(2)), upgrade, upgrade}, false}};
  std::vector<bool> offered, expected;
  for (const auto& [options, isOffered] : cases) {
    QuestionMarkAndOptionMetadata option;
    option.Options = options;
    offered.push_back(option.IsChoiceEligible(Context()));
    expected.push_back(isOffered);
  }
  // Comparing whole lists shows the result of all the cases at once if one of them is wrong.
  EXPECT_EQ(offered, expected);
}

TEST_F(QuestionMarkOptions, WhatALaterOptionRemovesCannotBeCopied) {
  QuestionMarkAndOptionMetadata option;
  option.Options = {Make<QuestionMarkDuplicateOptionMetadata>(), Plain(Remove(2))};
  option.PerformChoice(Context());
  // The question about copying is queued before the removal takes place, so its candidates have to
  // be brought up to date afterwards. The one survivor must then be the only id on offer.
  BringQuestionsInLine(Context());
  EXPECT_EQ(Queued<DuplicateSymbolInstanceInputState>().at(0)->EntityIds,
            Ids{Game->Inventory.Symbols().at(0)->InstanceId});
}

TEST_F(QuestionMarkOptions, OneOfSeveralDrawsOnlyAmongTheEligible) {
  EXPECT_FALSE(Either(Remove(4), Remove(5))->IsChoiceEligible(Context()));
  // Removing 4 of three symbols is impossible, so Pay must be performed despite its far smaller
  // weight.
  Either(Remove(4), Pay())->PerformChoice(Context());
  EXPECT_EQ(Game->Inventory.InGameCurrencyAmount, 1);
}

TEST_F(QuestionMarkOptions, BoostingNeedsASymbolToSpareAndComesNext) {
  QuestionMarkSelectableBoostSymbolsOptionsMetadata option;
  option.BoostersToApply = Make<AnyBooster>();
  option.BoostRandomSymbols = true;
  // This removal is counted before the picks: it leaves two of the three symbols, so 3 picks are
  // refused and 2 are accepted.
  option.ExtraActionsToPreform = Remove(1);
  option.SymbolPicksToBoost = 3;
  EXPECT_FALSE(option.IsChoiceEligible(Context()));
  option.SymbolPicksToBoost = 2;
  ASSERT_TRUE(option.IsChoiceEligible(Context()));

  // The queue holds the current question and the state that follows it. The boost choice has to
  // land between them, at index 1, so that it is answered before the next spin.
  Game->InputQueue.AddNewInputState(Make<QuestionMarkInputState>(), false);
  Game->InputQueue.AddNewInputState(Make<PreSpinInputState>(), false);
  option.PerformChoice(Context());
  const auto choice = platform::As<const BoostSymbolInstancesInputState>(Queued().at(1));
  EXPECT_NE(choice->BoosterIds.at(0), choice->BoosterIds.at(1));
  // The candidates may come in any order, but they must be exactly the boostable symbols that
  // exist after the extra removal.
  EXPECT_TRUE(std::ranges::is_permutation(choice->BoostRandomSymbols, GetBoostableSymbols(Context())));
}

TEST(QuestionMarkMetadata, AnAdvertMayOnlyGrantGifts) {
  GameBench bench;
  // The skip option comes first in the event, so the option under test is called number 2 in the
  // messages, which count from 1. Nested options and compounds are searched to the innermost
  // action, and the message spells out the path to the offender.
  const std::pair<Ref<const IQuestionMarkOptionMetadata>, std::string> cases[] = {
      {Either(Pay(), Compound({Pay(), Compound({Pay()})})), ""},
      {Make<QuestionMarkDuplicateOptionMetadata>(), "Option #2 is Varnhold.Core.Data.Metadata.Stage.Events.StageEnd."},
      {Plain(Remove(1)), "Option #2 ToPerform is neither"},
      {Plain(Compound({})), "Option #2 (CompoundQuestionMarkAction) has empty Actions"},
      {Either(Pay(), Compound({Pay(), Remove(1)})),
       "Option #2 (QuestionMarkOrOptionMetadata) > innerOption #2 > Action #2 is of unsupported action type"},
      {Plain(Pay<Theft>()),
       "Action must be of type AddCurrencyAction or AddInGameCurrencyAction or CreateEntityAction"},
  };
  for (const auto& [option, complaint] : cases) {
    QuestionMarkMetadata event;
    event.Options = {Make<QuestionMarkSkipOptionMetadata>(), option};
    // Without an advert the same options are valid, so a complaint in the second pass is due to
    // the advert setting alone.
    EXPECT_NO_THROW(bench.Get<IAssertTool>().AssertIntegrity(event, nullptr, false));

    event.RvOptionType = QuestionMarkRvOptionType::RvClaimAll;
    try {
      bench.Get<IAssertTool>().AssertIntegrity(event, nullptr, false);
      // Reached only if nothing was thrown, which is right only for a case that expects no
      // complaint. The catch below covers the opposite mistake, an exception where none was
      // expected.
      EXPECT_EQ(complaint, "");
    } catch (const AssertException& failure) {
      EXPECT_TRUE(!complaint.empty() && failure.Message().starts_with("[QuestionMarkMetadata] " + complaint))
          << failure.Message();
    }
  }
}

}  // namespace
}  // namespace engine
