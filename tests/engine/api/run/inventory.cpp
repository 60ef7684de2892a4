/*
 * Changes the symbols a run owns, by removing, replacing, copying and boosting them, and uses a
 * relic by hand. Apart from removal and the relic, a request answers a waiting input state that
 * lists which symbols are on offer and how many may be taken. The tests first send answers that
 * break one rule at a time, then a valid one, which also proves that the refusals left the
 * question and the symbols untouched.
 */
#include "engine/config/entities/symbol_metadata.h"
#include "tests/engine/api/run/run_requests_bench.h"

namespace engine {
namespace {

using platform::Guid;
using platform::Make;
using testing::ElementsAre;
using testing::HasSubstr;
using enum ResponseResultType;

struct InventoryRequests : RunRequestsBench {
  // Makes the run wait for a replacement of exactly amount symbols out of ids; the strategy
  // decides what comes in their place.
  void OfferToReplace(const std::vector<InstanceId>& ids, std::int32_t amount, ReplacementStrategyType strategy) {
    WaitFor(Make<ReplaceSymbolsInputState>(ids, amount, strategy));
  }
};

TEST_F(InventoryRequests, RemovingTakesATokenAndLeavesTheQuestionOpen) {
  const InstanceId pebble = Own("Pebble"), fog = Own("Fog");
  // An unrelated question is left open on purpose. The reference is compared later with the state
  // in the response, to show that removal does not answer it.
  const auto& waiting = WaitFor<PreRelicPickInputState>();
  Game().Inventory.RemoveTokens = 0;
  ExpectRefused(NotEnoughRemoveTokens, [&] { return Api.RemoveSymbol({fog}); });
  Game().Inventory.RemoveTokens = 1;
  // Now there is a token, so it is Fog itself that cannot be removed.
  ExpectRefused(Fail, [&] { return Api.RemoveSymbol({fog}); });
  ExpectFailure("failed to find in inventory", [&] { return Api.RemoveSymbol({Nobody}); });

  EXPECT_EQ(Expect(OkSameInputState, Api.RemoveSymbol({pebble}))->InputState.Get(), &waiting);
  EXPECT_FALSE(Owned(pebble));
  // The single token went to Pebble, so neither of the two failed attempts had used it.
  EXPECT_EQ(Game().Inventory.RemoveTokens, 0);
}

TEST_F(InventoryRequests, ReplacingTakesJustSoManyOfThoseOnOffer) {
  const InstanceId gone = Own("Pebble"), reed = Own("Reed"), other = Own("Reed");
  OfferToReplace({gone, reed}, 2, ReplacementStrategyType::UpgradeSymbol);
  ExpectFailure("does not match the amount", [&] { return Api.ReplaceSymbols({{reed}}); });
  // The number is right this time, but the second Reed, though owned, was not among those offered.
  ExpectFailure("not offered", [&] { return Api.ReplaceSymbols({{reed, other}}); });

  // Pebble leaves the inventory after it was offered. The answer still has to name two symbols;
  // the missing one is reported and skipped, and Reed is upgraded where it stands, which is why it
  // maps to itself.
  Game().Inventory.RemoveSymbol(Owned(gone));
  const auto response = Expect(Ok, Api.ReplaceSymbols({{gone, reed}}));
  EXPECT_THAT(response->ReplacementMap, ElementsAre(testing::Pair(reed, reed)));
  EXPECT_TRUE(Owned(reed)->References.IsUpgraded());
  EXPECT_THAT(TakeProblems(), ElementsAre("Error: Symbol not found in inventory"));

  // When none have to be replaced, an empty answer is the matching one and the question closes.
  OfferToReplace({reed}, 0, ReplacementStrategyType::RemoveOnly);
  Expect(Ok, Api.ReplaceSymbols({}));
  EXPECT_TRUE(Awaited<PreSpinInputState>());
}

TEST_F(InventoryRequests, AReplacementIsRarerWhereOfferedSoAndAsUpgradedAsWhatItReplaces) {
  const auto replace = [&](InstanceId id, ReplacementStrategyType strategy) {
    OfferToReplace({id}, 1, strategy);
    const InstanceId replacement = Expect(Ok, Api.ReplaceSymbols({{id}}))->ReplacementMap.At(id);
    EXPECT_FALSE(Owned(id));
    return replacement;
  };
  // Removing without a replacement still leaves an entry in the map, with the empty id as its
  // value.
  EXPECT_EQ(replace(Own("Pebble"), ReplacementStrategyType::RemoveOnly), InstanceId::EmptyId);
  // Run for a plain and an upgraded Lily, since the replacement must come out upgraded exactly
  // when the original was.
  for (const bool isUpgraded : {false, true}) {
    const Symbol& rarer = *Owned(replace(Own("Lily", isUpgraded), ReplacementStrategyType::RandomWithBumpedRarity));
    EXPECT_GE(Get<GameMetadataController>().GetSymbolById(rarer.TypeId())->Rarity, RarityType::Epic);
    EXPECT_EQ(rarer.References.IsUpgraded(), isUpgraded);
  }
}

TEST_F(InventoryRequests, CopyingIsForThoseOnOffer) {
  const InstanceId reed = Own("Reed", true, Booster()), other = Own("Pebble");
  WaitFor<DuplicateSymbolInstanceInputState>().EntityIds = {reed};
  // The message names the type of the symbol that was not on offer, so the check looks for
  // Pebble's type id.
  ExpectFailure(IdOf("Pebble").ToString(), [&] { return Api.DuplicateSymbolInstance({other}); });
  ExpectFailure("Can't find entity", [&] { return Api.DuplicateSymbolInstance({Nobody}); });

  Expect(Ok, Api.DuplicateSymbolInstance({reed}));
  // Instance ids are handed out in sequence and other was the last one given, so the copy has the
  // next id. It must carry the booster of the original.
  EXPECT_EQ(Owned(other + 1)->References.BoosterId(), Booster());
}

TEST_F(InventoryRequests, BoostersGoToTheSymbolsInTheOrderOfTheRequest) {
  const InstanceId first = Own("Pebble"), second = Own("Reed"), boosted = Own("Reed", false, Booster()),
                   fog = Own("Fog");
  auto& state = WaitFor<BoostSymbolInstancesInputState>();
  state.AmountToBoost = 2;
  state.BoosterIds = {Booster(0), Booster(1)};
  // Two symbols may be boosted, so three are too many. The other rows stay within that number and
  // fail for one reason each: a repeated, missing, already boosted or unboostable symbol.
  const std::pair<std::vector<InstanceId>, const char*> refused[] = {
      {{first, second, fog}, "more symbols than allowed"},
      {{first, first}, "multiple times"},
      {{}, "0 symbols"},
      {{first, Nobody}, "null symbol"},
      {{first, boosted}, "already boosted"},
      {{first, fog}, "non-boostable"}};
  for (const auto& [ids, reason] : refused) ExpectFailure(reason, [&] { return Api.BoostSymbolInstances({ids}); });

  // Boosters are dealt by position in the request, not by age: second is named first and takes
  // Booster(0), first takes Booster(1).
  EXPECT_EQ(Expect(Ok, Api.BoostSymbolInstances({{second, first}}))->BoostedSymbols,
            (BoostedSymbolList{{second, Booster(0)}, {first, Booster(1)}}));
  EXPECT_EQ(Owned(first)->References.BoosterId(), Booster(1));
}

TEST_F(InventoryRequests, ARelicThatIsUsedAsksItsQuestionBeforeTheSpin) {
  const InstanceId pebble = Own("Pebble");
  const Guid type = IdOf("Copying Press");
  // The relic is entered in the player's collection as well as created in the run below.
  Player().RelicData.Relics.Set(type, {.TypeId = type});
  IEntityDecorator& press = *Get<EntityFactory>().Create(Context(), RelicMetadataReferences(type));
  press.WrappedEntity().SetCounter(100);
  const InstanceId pressId = press.InstanceId();
  ExpectFailure("Can't Find item", [&] { return Api.ActivateEntityManually({Nobody}); });
  // A symbol that cannot be activated reports a problem, yet the result is Ok, whereas an unknown
  // id fails.
  ExpectFailure("Can't Find Activation component", [&] { return Api.ActivateEntityManually({pebble}); }, Ok);

  Expect(Ok, Api.ActivateEntityManually({pressId}));
  EXPECT_TRUE(Awaited<DuplicateSymbolInstanceInputState>());
}

}  // namespace
}  // namespace engine
