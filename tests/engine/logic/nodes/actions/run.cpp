/*
 * Checks the actions that change the run or the player and not a symbol: luck, board size,
 * balance, currencies, tokens and pickers. They are mostly run between spins with the stage end as
 * cause, and the tests then read the saved game, the player's resources, the events or the log.
 * Scripted amounts show which read is used for the eligibility check and which for the change
 * itself. The last test runs many of them in a trial spin, which must leave both saves as they
 * were.
 */
#include "engine/config/lockers/entity_unlocks.h"
#include "engine/logic/modifiers/disable_feature.h"
#include "engine/logic/nodes/actions/payments.h"
#include "engine/logic/nodes/actions/picks.h"
#include "engine/logic/nodes/actions/run_state.h"
#include "engine/logic/nodes/values/resource_types.h"
#include "engine/logic/pickers/pick_flow.h"
#include "engine/logic/trials/spin_container_pool.h"
#include "engine/model/run/entity_pick.h"
#include "engine/model/run/input_states.h"
#include "platform/core/json.h"
#include "tests/support/scripted_values.h"
#include "tests/support/spin_bench.h"
#include "tests/support/test_rewards.h"

namespace engine {

namespace {

using platform::Guid;
using platform::Ref;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::SizeIs;

constexpr auto Gems = MetaGameResourceType::HardCurrency;

struct RunActions : testing::Test, SpinBench {
  RunActions() : SpinBench({2, 2}) {}

  bool Run(const IGameLogicAction& action) { return action.TryExecute(Context(), SourceType::StageEndEvent); }

  static Ref<AddCurrencyAction> AddGems(Ref<const IValueProvider<std::int32_t>> amount) {
    const auto action = Make<AddCurrencyAction>();
    action->AmountToAdd = std::move(amount);
    action->CurrencyType = InTurn(Gems);
    return action;
  }
  static Ref<AddRewardToPlayerAction> RewardGems(std::int32_t amount) {
    const auto action = Make<AddRewardToPlayerAction>();
    action->Rewards = HardCurrency(amount);
    return action;
  }
  template <class Action>
  Ref<Action> Offering(std::int32_t options) {
    const auto action = Make<Action>();
    action->PickMetadata.emplace().TotalPickAmount = options;
    // Which entities are unlocked depends on the player, so this is set up before the action can
    // draw its options.
    Get<EntityUnlockedController>().BeginWith(Player);
    return action;
  }
  static Ref<ActivateGameModifierAction> Disable(FeatureType feature) {
    const auto modifier = Make<DisableFeatureModifier>();
    modifier->FeatureType = feature;
    const auto action = Make<ActivateGameModifierAction>();
    action->Modifier = modifier;
    return action;
  }

  // A reference into the game's own data: the tests set and read the real balance through it.
  std::int64_t& Balance = Game->StageData.Balance;
};

TEST_F(RunActions, LuckIsTheSecondAnswerUnlessTheFirstIsZero) {
  IncreaseLuckAction luck;
  // A run asks twice unless the first answer is zero. The first run stops at 0; the second takes 1
  // as permission to act and adds 0.25.
  luck.AmountToAdd = InTurn(0.0f, 1.0f, 0.25f);
  EXPECT_FALSE(Run(luck));
  EXPECT_TRUE(Run(luck));
  EXPECT_EQ(Game->PickerLuckData.BaseLuckBonus, 0.25f);
}

TEST_F(RunActions, TheBoardOutgrowsItsLimitOnlyByForce) {
  Game->MaxBoardSize = {3, 3};
  ChangeBoardSizeAction grow;
  grow.BoardSize = {4, 3};
  // Too wide by one column, the change is dropped as a whole and not cut to 3 columns. The action
  // still returns true.
  EXPECT_TRUE(Run(grow));
  EXPECT_EQ(Game->BoardSize.x, 2);
  grow.ShouldForceChange = true;
  Run(grow);
  EXPECT_EQ(Game->BoardSize.x, 4);
}

TEST_F(RunActions, CoinsAreTakenOnlyIfThereAreEnough) {
  AddStageBalanceAction add;
  add.AmountToAdd = Constant(-50);
  Balance = 49;
  EXPECT_FALSE(Run(add));
  Balance = 50;
  EXPECT_TRUE(Run(add));
  EXPECT_EQ(Balance, 0);

  add.AmountToAdd = InTurn(1, 2, 3, 4);
  Run(add);
  // Of the scripted amounts the third is added: the earlier two reads go to the checks before it.
  EXPECT_EQ(Balance, 3);
}

TEST_F(RunActions, TheBalanceIsMultipliedInSinglePrecision) {
  const std::tuple<std::int64_t, float, std::int64_t> cases[] = {
      {7, 0.5f, 3}, {16'777'217, 1, 16'777'216}, {7, 1e30f, std::numeric_limits<std::int64_t>::max()}};
  for (const auto& [before, ratio, after] : cases) {
    MultiplyBalanceAction multiply;
    multiply.NewBalanceRatio = ratio;
    Balance = before;
    Run(multiply);
    EXPECT_EQ(Balance, after);
  }
}

TEST_F(RunActions, TheRunTalliesWhatThePlayerReallyGotAndPaid) {
  EXPECT_TRUE(Run(*AddGems(Constant(20))));
  EXPECT_FALSE(Run(*AddGems(Constant(0))));
  EXPECT_FALSE(AddGems(Constant(-21))->IsActionEligible(Context()));
  // The first read, -5, is affordable and makes the action eligible. The second, -30, exceeds the
  // 20 owned, so the action must check again and take nothing.
  EXPECT_FALSE(Run(*AddGems(InTurn(-5, -30))));
  EXPECT_TRUE(Run(*AddGems(Constant(-15))));
  EXPECT_EQ(Player.Resources.GetValueByType(Gems), 5);
  // The tally counts what really moved: 20 gained less 15 paid. The refused amounts do not appear
  // in it.
  EXPECT_EQ(Game->MetaResourcesAwarded[Gems], 5);
}

TEST_F(RunActions, ANegativeRewardIsAPrice) {
  EXPECT_TRUE(Run(*RewardGems(10)));
  // A price one above the balance is refused whole and leaves the 10 in place, so the exact price
  // below still works.
  EXPECT_FALSE(Run(*RewardGems(-11)));
  EXPECT_TRUE(Run(*RewardGems(-10)));
  EXPECT_EQ(Player.Resources.GetValueByType(Gems), 0);
}

TEST_F(RunActions, ShopCurrencyIsToldInAndBetweenSpins) {
  const auto pay = Make<AddInGameCurrencyAction>();
  // In the spin the payment runs as the symbol's own component, so its event names the symbol. The
  // direct run afterwards has no symbol and names the cause instead.
  const Symbol& payer = Place({0, 0}, 1, In(ComponentLifecycleType::Self, pay));
  Spin();
  Run(*pay);
  Run(*DoesAll({pay}));

  const auto events = EventsOf<InGameCurrencyAddedEvent>();
  ASSERT_EQ(events.size(), 3u);
  EXPECT_EQ(std::get<EntityEventSourceContext>(events[0]->SourceContext).SourceInstanceId, payer.InstanceId);
  EXPECT_EQ(events[1]->SourceType, SourceType::StageEndEvent);
  // Three payments of 2 make 6. That is why a price of 6 is eligible below and 7 is not.
  EXPECT_EQ(Game->Inventory.InGameCurrencyAmount, 6);

  pay->Amount = InTurn(-6, -7);
  EXPECT_TRUE(pay->IsActionEligible(Context()));
  EXPECT_FALSE(pay->IsActionEligible(Context()));
}

TEST_F(RunActions, TokensComeOnlyWhileNoModifierHasSwitchedThemOff) {
  const auto noRerolls = Disable(FeatureType::Reroll);
  EXPECT_TRUE(Run(AddRerollTokens()));
  Run(*noRerolls);
  EXPECT_FALSE(Run(AddRerollTokens()));
  // Switching off rerolls leaves the remove tokens alone; each feature is blocked on its own.
  EXPECT_TRUE(Run(AddRemoveTokensAction()));
  Run(*Disable(FeatureType::Remove));
  EXPECT_FALSE(Run(AddRemoveTokensAction()));
  EXPECT_EQ(Game->Inventory.RerollTokens, 1);
  EXPECT_EQ(Game->Inventory.RemoveTokens, 1);

  // Activating the same modifier again still returns true, but leaves a warning in the log.
  EXPECT_TRUE(Run(*noRerolls));
  EXPECT_THAT(TakeLog(), ElementsAre(HasSubstr("more than once")));
}

TEST_F(RunActions, AddedPickersWaitInOrderAndQueuedOnesForASpin) {
  Run(*Offering<AddEntityPickerAction>(2));
  Run(*Offering<QueueSymbolPickerAction>(3));
  Run(*Offering<AddEntityPickerAction>(4));

  const auto open = Queued<EntityPickInputState>();
  ASSERT_EQ(open.size(), 2u);
  // The picker with 4 options comes second, in the order of adding. The one with 3 was queued
  // apart, and there its cause is Unknown while the open ones keep theirs.
  EXPECT_EQ(open[1]->EntityMetadataReferencesList.size(), 4u);
  EXPECT_EQ(open[1]->PickMetadata->SourceType, SourceType::StageEndEvent);
  ASSERT_EQ(Game->SymbolPickData.QueuedPickers.size(), 1u);
  EXPECT_EQ(Game->SymbolPickData.QueuedPickers[0]->SourceType, SourceType::Unknown);
}

TEST_F(RunActions, ForcedBoostersAskForTheirAmountOnceAndForcedRaritiesEveryTime) {
  const Guid booster = Guid::New();
  AddForcedBoostedSymbolPickerAction boosters;
  // The amount is read once, as 3; a second read would give 0. The booster is asked for three
  // times and the empty id in the middle is skipped, which leaves two.
  boosters.BoosterToAdd = Make<ScriptedValue<Guid, IBoosterIdProvider>>(std::vector{booster, Guid(), booster});
  boosters.AmountToAdd = InTurn(3, 0);
  AddForcedRaritySymbolPickAction rarities;
  rarities.RarityToAdd = InTurn(RarityType::Epic, RarityType::Rare);
  // This amount is read again on every pass. The first read, 1, allows one rarity; the next, 2.7,
  // is cut to 2 and allows one more.
  rarities.AmountToAdd = InTurn(1.0f, 2.7f);

  Run(boosters);
  Run(rarities);
  EXPECT_THAT(Game->SymbolPickData.ForcedBoosterIds, ElementsAre(booster, booster));
  EXPECT_THAT(Game->SymbolPickData.ForcedRarities, ElementsAre(RarityType::Epic, RarityType::Rare));
}

TEST_F(RunActions, ASpinThatIsTriedOutRunsThemAndLeavesNoTrace) {
  const auto gems = AddGems(Constant(5));
  gems->CurrencyType = Make<ConstGameResourceValueProvider>();
  Place({0, 0}, 1);
  Equip(In(ComponentLifecycleType::PreSpin,
           DoesAll({gems, RewardGems(5), Make<AddInGameCurrencyAction>(), Make<AddRerollTokens>(),
                    Make<IncreaseLuckAction>(), Offering<AddEntityPickerAction>(3),
                    Offering<QueueSymbolPickerAction>(3), Disable(FeatureType::Remove),
                    Does([](IGameSpinContext& context) { context.Logic().AddValueGain(context, 100, false); })})));
  Load();
  // Gems are kept with the player, tokens, luck and pickers with the game, so both saves have to
  // be compared.
  const auto saves = [&] { return platform::WriteJson(Game) + platform::WriteJson(Player); };
  const std::string before = saves();

  // 101 is the 100 added by the last action plus the symbol's own 1. It shows that the actions did
  // run in the trial, so unchanged saves mean more than that nothing happened.
  EXPECT_EQ(Get<LightWeightSpinContainerPool>().GetContainerScope()->ExecuteSpin(1, Player, *Game), 101);
  EXPECT_EQ(saves(), before);
}

}  // namespace

}  // namespace engine
