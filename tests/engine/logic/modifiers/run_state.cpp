/*
 * Checks what modifiers change in a run while they are active, and that the change ends with them.
 * They are registered directly, wrapped for one stage, or offered in a group with conditions for
 * joining and leaving. Signals and spins then start and end them, and the effect is read from the
 * run's values, inventory, bonus modules and input queue. Some tests reload the run halfway, so
 * that the rest must work from saved state alone. The last two tests check which modifiers go
 * together and which setups are refused.
 */
#include "engine/logic/nodes/actions/run_state.h"
#include "engine/config/worlds/stage.h"
#include "engine/config/worlds/world.h"
#include "engine/logic/modifiers/board.h"
#include "engine/logic/modifiers/bonuses.h"
#include "engine/logic/modifiers/conditional_modifier.h"
#include "engine/logic/modifiers/picks.h"
#include "engine/logic/modifiers/rules/every_signal.h"
#include "engine/logic/modifiers/rules/stage_number.h"
#include "engine/logic/modifiers/starting_entities.h"
#include "engine/logic/modifiers/temporal_stage.h"
#include "engine/logic/modifiers/temporal_symbols.h"
#include "engine/logic/spin/entity_factory.h"
#include "engine/model/entity/meta_components.h"
#include "engine/model/requests/pick_entity_request.h"
#include "engine/model/run/entity_pick.h"
#include "engine/model/run/in_game_shop.h"
#include "engine/model/run/input_states.h"
#include "tests/engine/logic/modifiers/modifier_bench.h"
#include "tests/support/recorded_checks.h"
#include "tests/support/scripted_values.h"

namespace engine {
namespace {

using platform::Guid;
using platform::Ref;
using testing::ElementsAre;
using testing::HasSubstr;
using enum NumericParameterType;

struct Modifiers : ModifierBench {
  std::ptrdiff_t Owned(std::string_view name) {
    // Slots of the inventory can be empty, so the pointer is tested before the type is read.
    return std::ranges::count_if(Game->Inventory.Symbols(),
                                 [&](const auto& symbol) { return symbol && symbol->TypeId() == IdOf(name); });
  }
  // What is wrapped takes effect at the next start of a stage and is taken back when that stage is
  // completed.
  static Ref<TemporalStageGameModifier> ForAStage(std::vector<Ref<const IGameModifier>> modifiers) {
    const auto wrapper = New<TemporalStageGameModifier>();
    wrapper->Modifiers = std::move(modifiers);
    return wrapper;
  }
};

TEST_F(Modifiers, TheLowestCapThatIsLeftHolds) {
  const auto three = Number(MaxSpinAmount, 3), five = Number(MaxSpinAmount, 5);
  Add(three);
  Add(five);
  // This number is lower than both caps but belongs to another parameter, so it must not become
  // the cap.
  Add(Number(StageSpinAmount, 1));
  EXPECT_EQ(ValueOf(MaxSpinAmount), 3);
  Remove(*three);
  EXPECT_EQ(ValueOf(MaxSpinAmount), 5);
  Remove(*five);
  // With no modifier left, the default of 1000 holds. Caps are not summed, and a removed one
  // leaves no trace.
  EXPECT_EQ(ValueOf(MaxSpinAmount), 1000);
}

TEST_F(Modifiers, LimitTheBoardOnEachSideAndAddUpTheirSharesOfASpin) {
  // Drops any limit the run already has, so that the two modifiers alone decide.
  Game->MaxBoardSize.reset();
  for (const SimpleVector2Int size : {SimpleVector2Int{6, 5}, SimpleVector2Int{5, 6}}) {
    const auto limit = New<MaxBoardSizeModifier>();
    limit->MaxBoardSize = size;
    Add(limit);
  }
  // Neither size fits into the other, so the smaller number is taken for each side by itself.
  EXPECT_EQ(Game->MaxBoardSize, (SimpleVector2Int{5, 5}));

  Place({0, 0}, 10);
  for (const float share : {1.0f, 0.5f}) {
    const auto more = New<MultiplyEveryCellModifier>();
    more->MultiplyBy = share;
    Add(more);
  }
  // The shares are added before they are applied: 10 + 10 * (1 + 0.5) = 25. Applied one after the
  // other they would give 10 * 2 * 1.5 = 30. The second spin gains the same, so nothing piles up.
  EXPECT_EQ(GainsOfSpins(2), Gains({25, 25}));
}

TEST_F(Modifiers, ForOneStageEndWithItAlsoAfterAReload) {
  const auto symbols = Make<TemporalSymbolsGameModifier>(Guid::New(), SourceType::Entity, std::vector{IdOf("Fog")});
  Add(ForAStage({Number(StageSpinAmount, 2), symbols}));
  EXPECT_EQ(ValueOf(StageSpinAmount), 0);
  StartStage();
  EXPECT_EQ(ValueOf(StageSpinAmount), 2);
  EXPECT_EQ(Owned("Fog"), 1);

  // This modifier is added after the start of the stage. So it never begins, and has nothing to undo.
  Add(ForAStage({Number(StageSpinAmount, 5)}));
  ReadRunBack();
  CompleteStage();
  // The 2 is taken back, but not the 5 that never counted, or this would be -5. After the reload
  // the wrapper has to find its modifiers and symbols by what was saved.
  EXPECT_EQ(ValueOf(StageSpinAmount), 0);
  EXPECT_EQ(Owned("Fog"), 0);
  EXPECT_FALSE(Game->ActiveModifiers.Get<IGameModifier>());
}

TEST_F(Modifiers, OfAGroupLeaveAfterASpinOrAStageAndTakeTheirSymbolsAlong) {
  const auto holding = [](Ref<const IValueProvider<bool>> answer) {
    const auto container = Make<BaseConditionalContainer>();
    container->SubConditionals = {When(std::move(answer))};
    return container;
  };
  const auto offer = [&](Ref<const IGameModifier> modifier, bool mayJoin, Ref<const IValueProvider<bool>> leaves) {
    const auto group = New<ConditionalGameModifier>();
    group->Modifiers = {std::move(modifier)};
    group->RegistrationConditional = holding(Constant(mayJoin));
    // A group without this condition stays for good, like the first one below.
    if (leaves) group->UnregisterationConditional = holding(leaves);
    Game->ActiveConditionalModifiers.TryRegisterConditionalModifiers(Context(), group);
  };
  offer(Number(StageSpinAmount, 1), true, nullptr);
  offer(Number(StageSpinAmount, 10), false, nullptr);
  // Answers no when asked after the spin, and yes when asked again at the end of the stage.
  offer(Number(StageSpinAmount, 100), true, InTurn(false, true));
  offer(Make<TemporalSymbolsGameModifier>(Guid::New(), SourceType::Entity, std::vector{IdOf("Fog")}), true,
        Constant(true));
  StartStage();
  // The condition for leaving is already true, but it is not asked at the start of a stage.
  EXPECT_EQ(Owned("Fog"), 1);

  Spin();
  EXPECT_EQ(Owned("Fog"), 0);
  // The 1 and the 100 are active. The 10 was refused on joining.
  EXPECT_EQ(ValueOf(StageSpinAmount), 101);
  CompleteStage();
  EXPECT_EQ(ValueOf(StageSpinAmount), 1);
}

TEST_F(Modifiers, AreNotActivatedTwiceByAnActionAfterAReload) {
  ActivateGameModifierAction activate;
  activate.Modifier = Number(StageSpinAmount, 1);
  activate.TryExecute(Context(), SourceType::Unknown);
  ReadRunBack();
  // The reloaded run has a copy of the modifier and not this object, so comparing addresses would
  // not find it. The second activation is logged and dropped, or the value would be 2.
  activate.TryExecute(Context(), SourceType::Unknown);
  EXPECT_EQ(ValueOf(StageSpinAmount), 1);
  EXPECT_THAT(TakeLog(), ElementsAre(HasSubstr("more than once")));
}

TEST_F(Modifiers, KeepBonusesBySourceAlsoWhenAFactorOfZeroLeaves) {
  const auto doubled = Make<IncreaseXpGameModifier>(Guid::New(), SourceType::Entity, 2.0f);
  Add(doubled);
  Add(Make<IncreaseXpGameModifier>(Guid::New(), SourceType::Entity, 1.5f));
  // The module is fetched once and read again after the removal, so a change has to reach this
  // same object.
  const auto experience = Game->GameModuleProvider.TryGet<XpBonusGameModule>();
  EXPECT_EQ(experience->GetTotalXpMultiplier(), 3);
  Remove(*doubled);
  EXPECT_EQ(experience->GetTotalXpMultiplier(), 1.5f);

  const auto nothing = Make<SeasonPassCurrencyModifier>(Guid::New(), SourceType::Entity, 0.0f);
  Add(Make<SeasonPassCurrencyModifier>(Guid::New(), SourceType::Entity, 2.0f));
  Add(Make<SeasonPassCurrencyModifier>(Guid::New(), SourceType::Tournament, 3.0f));
  Add(nothing);
  const auto season = Game->GameModuleProvider.TryGet<SeasonPassCurrencyBonusGameModule>();
  EXPECT_EQ(season->GetCurrencyMultiplier(), 0);
  // While the zero is active the product 2 * 3 * 0 is 0, and dividing by the leaving factor could
  // not bring the 6 back. The product has to come from the factors that remain.
  Remove(*nothing);
  EXPECT_EQ(season->GetCurrencyMultiplier(), 6);
}

TEST_F(Modifiers, ShowTheirDiscountsInAShopThatIsOpen) {
  const auto shop = Make<InGameShopInputState>();
  // The discounts live in an optional, which must be filled before the modifier can enter its own.
  shop->DiscountData.emplace();
  Game->InputQueue.AddNewInputState(shop, false);
  DiscountGameModiferMetadata metadata;
  metadata.Id = Guid::New();
  metadata.DiscountPercentage = 0.25f;

  Add(metadata.CreateModifier(SourceType::ConsecutiveLogins));
  EXPECT_EQ(shop->DiscountData->PriceDiscounts.At(SourceType::ConsecutiveLogins), 0.25f);
  // The created modifier was not kept. It carries the id of its metadata, which is enough to
  // remove it.
  Game->ActiveModifiers.UnRegisterModifier(Context(), metadata.Id);
  EXPECT_EQ(shop->DiscountData->GetTotalDiscount(), 0);
}

TEST_F(Modifiers, DoubleAPickOnceIfARunMayHaveTwo) {
  // The first type has no limit. The other two carry components that forbid a second copy.
  const SymbolEntityMetadata* const types[] = {&DefineSymbol(1), &DefineSymbol(1, {Make<NonDuplicatableComponent>()}),
                                               &DefineSymbol(1, {Make<OnePerGameComponent>()})};
  const Relic& relic = Equip(DefineRelic());
  EntityPickInputState picker;
  picker.PickMetadata = Make<SymbolPickEventMetadata>();
  Add(New<DoubleAnyEntityPickedModifier>());
  // Registered twice on purpose: the second one must not add a third symbol to the pick and its
  // copy.
  Add(New<DoubleAnyEntityPickedModifier>());

  Send<EntityPickedSignal>(PickEntityRequest{}, InPlay(relic), picker);
  EXPECT_EQ(Game->Inventory.Relics().size(), 1u);
  for (const SymbolEntityMetadata* const type : types) {
    Send<EntityPickedSignal>(PickEntityRequest{},
                             Get<EntityFactory>().Create(Context(), SymbolMetadataReferences(type->Id)), picker);
    EXPECT_EQ(CountOwned(*type), type == types[0] ? 2 : 1);
  }
}

TEST_F(Modifiers, GiveANewRunItsSymbolsAndPickers) {
  const auto gifts = New<AddEntitiesOnGameStartModifier>();
  // The first id is new and belongs to no content. It is logged and skipped without keeping Fog
  // out, and this happens on registering, before the signal for the new game.
  gifts->NewEntities = GroupOf({Guid::New(), IdOf("Fog")});
  Add(gifts);
  EXPECT_EQ(Owned("Fog"), 1);
  EXPECT_THAT(TakeLog(), ElementsAre(HasSubstr("can't find metadata")));

  const auto deck = New<StartWithRandomDeckModifier>();
  deck->AmountOfRandomEntities = 4;
  Add(deck);
  const auto pickers = New<StartWithEntityPickersModifier>();
  pickers->Pickers.resize(2);
  pickers->Pickers[1].TotalPickAmount = 2;
  Add(pickers);
  const auto rare = New<ChangeSymbolPickerMinimalRarityModifier>();
  rare->RarityType = RarityType::Rare;
  Add(rare);
  Send<NewGameStartedSignal>();

  // Fog and the 4 of the deck make 5, so the signal did not give Fog a second time. Empty slots
  // are not counted.
  EXPECT_EQ(std::ranges::count_if(Game->Inventory.Symbols(), [](const auto& symbol) { return !!symbol; }), 5);
  const auto queued = Queued<EntityPickInputState>();
  ASSERT_EQ(queued.size(), 2u);
  // The second picker allows two picks, and has a list of choices for each.
  EXPECT_EQ(queued[1]->EntityMetadataReferencesList.size(), 2u);
  EXPECT_EQ(Game->SymbolPickData.MinimalRarity, RarityType::Rare);
  Remove(*rare);
  EXPECT_EQ(Game->SymbolPickData.MinimalRarity, RarityType::Common);
}

TEST_F(Modifiers, GoTogetherUnlessTheyChangeTheSameThing) {
  const std::vector<Ref<const IGameModifier>> selected{New<MaxBoardSizeModifier>(), New<StartWithRandomDeckModifier>(),
                                                       Number(StageSpinAmount, 1)};
  // Two of a kind clash, and so do a random deck and added entities, which both decide what a run
  // starts with. Numbers clash when they change the same parameter, even by different amounts.
  const std::pair<Ref<const IGameModifier>, bool> cases[] = {{New<MaxBoardSizeModifier>(), false},
                                                             {New<DoubleAnyEntityPickedModifier>(), true},
                                                             {New<AddEntitiesOnGameStartModifier>(), false},
                                                             {Number(StageSpinAmount, 2), false},
                                                             {Number(MaxSpinAmount, 2), true}};
  for (const auto& [modifier, isEligible] : cases) {
    EXPECT_EQ(modifier->IsEligibleForPicking(selected, Context()), isEligible) << modifier->ToString();
  }
}

TEST_F(Modifiers, AreRefusedWithNumbersThatMakeNoSense) {
  // Only the first failure of a record is compared, so what is not under test has to be valid.
  // That is why the rules get an empty container to perform.
  const auto never = New<EveryStageAmountModifier>();
  never->ToPerform = Make<BaseActionContainer>();
  never->Amount = Constant(0);
  const auto noStage = New<OnStageNumberStartedModifier>();
  noStage->ToPerform = Make<BaseActionContainer>();
  const auto unknown = New<TemporalSymbolsGameModifierMetadata>();
  unknown->SymbolsToAdd = {Guid()};
  const auto percent = New<DiscountGameModiferMetadata>();
  // The percentage is a fraction, such as 0.25 for a quarter off, so 10 is out of range.
  percent->DiscountPercentage = 10;
  const auto expect = [&](const IGameIntegrityTestable& record, std::string_view failure) {
    EXPECT_THAT(FirstFailureOf(record, Services), HasSubstr(failure));
  };
  expect(*never, "Amount > 0");
  expect(*noStage, "StageNumber >= 1");
  expect(*unknown, "not found");
  expect(*percent, "less than or equal to 1");
  expect(*ForAStage({}), "at least one modifier");
  // The wrapper itself is in order here. The failure comes from the modifier inside it, which is
  // checked along with it.
  expect(*ForAStage({Number(MaxSpinAmount, 0)}), "Bigger then 0");
  expect(IncreaseXpGameModifier({}, {}, 0.9f), "XpMultiplier");
  // A factor of 1 changes nothing and is accepted, while the 0.9 above would lower the experience
  // gained.
  EXPECT_EQ(FirstFailureOf(IncreaseXpGameModifier({}, {}, 1), Services), "");
}

}  // namespace
}  // namespace engine
