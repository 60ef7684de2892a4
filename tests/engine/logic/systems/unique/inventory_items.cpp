/*
 * Checks items that make the run ask the player something: pick new entities, boost symbols, or
 * copy one from the inventory. A relic used by hand adds its question to the input queue, and
 * where it lands is part of the contract: some questions come next, others last. The symbol that
 * swaps the next picker works through spins instead and fills the list of queued pickers. In both
 * groups, an item with nothing to offer must queue nothing.
 */
#include "engine/contracts/scratch_context.h"
#include "engine/logic/nodes/values/boosters.h"
#include "engine/logic/systems/unique/add_entity_pickers.h"
#include "engine/logic/systems/unique/boost_from_inventory.h"
#include "engine/logic/systems/unique/copy_from_inventory.h"
#include "engine/model/entity/meta_components.h"
#include "engine/model/run/input_states.h"
#include "tests/support/spin_bench.h"

namespace engine {

namespace {

using platform::Ref;

// Uses a relic with this component by hand, while the run waits for a spin and then a question mark.
void UseByHand(SpinBench& bench, SpinBench::Component component) {
  // These two states fix the positions that the tests read: 0 is the spin and 1 the question mark.
  // A question at 1 was put between them, and one at 2 was added at the end.
  bench.Game->InputQueue.AddNewInputState(Make<PreSpinInputState>(), false);
  bench.Game->InputQueue.AddNewInputState(Make<QuestionMarkInputState>(), false);
  IEntityDecorator& relic = bench.InPlay(bench.Equip(std::move(component)));
  relic.TryActivate(ComponentLifecycleType::OnManualActivation,
                    CreateScratchContext(bench.Context()).CreateNewContext(relic, relic));
}

// The amount is the number of symbols to pick, while the provider names the single booster that
// each of them receives.
Ref<BoostSymbolFromInventoryComponent> Boosts(std::int32_t amount, const platform::Guid& boosterId) {
  const auto booster = Make<ConstantBoosterProvider>();
  booster->BoosterId = boosterId;
  const auto component = Make<BoostSymbolFromInventoryComponent>();
  component->BoostersToApply = booster;
  component->SymbolPicksToBoost = Constant(amount);
  return component;
}

TEST(AddEntityPickers, QueuesItsPickersLastAndInOrder) {
  SpinBench bench({1, 1});
  bench.StartRun();
  const auto component = Make<AddEntityPickersComponent>();
  component->PickersData.resize(2);
  // The first picker keeps its default size, which yields three entities. The differing sizes tell
  // the two apart, so the checks below prove their order.
  component->PickersData[1].TotalPickAmount = 2;
  UseByHand(bench, component);

  const auto queue = bench.Queued();
  EXPECT_EQ(platform::As<const EntityPickInputState>(queue.end()[-2])->EntityMetadataReferencesList.size(), 3u);
  EXPECT_EQ(platform::As<const EntityPickInputState>(queue.back())->EntityMetadataReferencesList.size(), 2u);
}

TEST(BoostFromInventory, AsksNextForNoMoreSymbolsThanCanTakeABooster) {
  SpinBench bench({3, 1});
  SymbolEntityMetadata& slippery = bench.DefineSymbol(1);
  slippery.IsBoostable = false;
  bench.Place({"aas"}, {{'a', bench.DefineSymbol(1)}, {'s', slippery}});
  const auto booster = platform::Guid::New();
  UseByHand(bench, Boosts(3, booster));

  // Index 1 puts the choice right after the spin and ahead of the question mark.
  const auto choice = platform::As<const BoostSymbolInstancesInputState>(bench.Queued().at(1));
  // Three picks are asked for, but the s cannot take a booster, so the number drops to the two a
  // symbols. The list of boosters shrinks with it, to one entry per pick.
  EXPECT_EQ(choice->AmountToBoost, 2);
  EXPECT_EQ(choice->BoosterIds, std::vector(2, booster));
}

TEST(DuplicateFromInventory, AsksLastAmongWhatMayBeCopied) {
  SpinBench bench({2, 1});
  bench.Place({0, 0}, 1, Make<NonDuplicatableComponent>());
  const InstanceId plain = bench.Place({1, 0}, 1).InstanceId;
  UseByHand(bench, Make<DuplicateSymbolFromInventoryComponent>());
  // Index 2 is behind the question mark. The symbol marked as not duplicatable is left out of the
  // choice.
  EXPECT_EQ(platform::As<const DuplicateSymbolInstanceInputState>(bench.Queued().at(2))->EntityIds, std::vector{plain});
}

TEST(InventoryItems, AskNothingThatHasNoAnswer) {
  // The three items fail for different reasons: no picks, no booster set, and no symbol that may
  // be copied. The queue must keep just the two states from UseByHand.
  for (const auto& component : SpinBench::Components{Boosts(0, platform::Guid::New()), Boosts(1, {}),
                                                     Make<DuplicateSymbolFromInventoryComponent>()}) {
    SpinBench bench({1, 1});
    bench.Place({0, 0}, 1, Make<NonDuplicatableComponent>());
    UseByHand(bench, component);
    EXPECT_EQ(bench.Queued().size(), 2u);
  }
}

TEST(InventoryPicker, QueuesAPickerOfTheOtherSymbolsOnEveryTurn) {
  SpinBench bench({6, 1});
  bench.Game->GameSessionData.Features.ToggleStates[FeatureType::FilterLockedEntities] = false;
  bench.Game->GameSessionData.StagesCompleted = 100;  // picks can have all rarities
  SymbolEntityMetadata& epic = bench.DefineSymbol(1);
  epic.Rarity = RarityType::Epic;
  SymbolEntityMetadata& rare = bench.DefineSymbol(1);
  rare.Rarity = RarityType::Rare;
  SymbolEntityMetadata& single = bench.DefineSymbol(1);
  single.Rarity = RarityType::Legendary;
  bench.Game->PickerGameData.ExcludedFromEntityPool.Add(single.Id);  // a run gets only one
  // Of the six symbols, e, e and r can be offered. The others drop out: u may not be duplicated, m
  // is the symbol that makes the picker, and s is excluded from the pool.
  bench.Place({"eerums"},
              {{'e', epic},
               {'r', rare},
               {'s', single},
               {'u', bench.DefineSymbol(1, {Make<NonDuplicatableComponent>()})},
               {'m', bench.DefineSymbol(1, {Make<ChangeNextSymbolPickerToInventorySymbolPickerComponent>()})}});
  bench.GainsOfSpins(2);

  const auto& pickers = bench.Game->SymbolPickData.QueuedPickers;
  // Each spin adds a picker of its own, even though the first has not been used yet.
  ASSERT_EQ(pickers.size(), 2u);
  EXPECT_EQ(pickers[0]->TotalPickAmount, 2);  // of the three that it could offer
  // This is the lowest rarity in the pool, so a stricter minimum would shut out the r.
  EXPECT_EQ(pickers[0]->MinimumPickRarity, RarityType::Rare);
  // The pool has one entry per symbol owned, not per type, so the epic appears twice.
  EXPECT_EQ(platform::As<const SymbolPickEventMetadata>(pickers[0])->EntityPool,
            (std::vector{epic.Id, epic.Id, rare.Id}));
}

TEST(InventoryPicker, LeavesTheNextPickAloneWithNothingToOffer) {
  SpinBench bench({1, 1});
  // The only symbol on the board is the one with the component, and it does not offer itself.
  bench.Place({0, 0}, 1, Make<ChangeNextSymbolPickerToInventorySymbolPickerComponent>());
  bench.Spin();
  // Having nothing to offer is a normal outcome and must not be logged as an error.
  EXPECT_TRUE(bench.TakeLog().empty());
  EXPECT_TRUE(bench.Game->SymbolPickData.QueuedPickers.empty());
}

}  // namespace

}  // namespace engine
