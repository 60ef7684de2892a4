/*
 * Checks what becomes of a question that waits for the player when the run changes under it. The
 * tests put a question into the queue, take symbols away through the API and look at whether the
 * same question stays, is adapted, gives way to another or is passed over. The response type tells
 * these apart: OkSameInputState means that the question still stands, Ok that the run has moved
 * on. References to a waiting state stay in use across requests, because the question is adapted
 * in place.
 */
#include "engine/config/worlds/stage_events.h"
#include "engine/config/worlds/world.h"
#include "engine/logic/economy/in_game_shop_service.h"
#include "tests/engine/api/run/run_requests_bench.h"

namespace engine {
namespace {

using platform::Guid;
using platform::Make;
using platform::Ref;
using testing::ElementsAre;
using enum ResponseResultType;

struct OpenQuestions : RunRequestsBench {
  // Plenty of tokens, so that the removals by which the tests disturb a question don't fail for
  // want of one.
  OpenQuestions() { Game().Inventory.RemoveTokens = 100; }

  // Makes a state and lets the caller fill it in place, so that it can stand as one expression
  // within a list.
  template <class State>
  static Ref<State> Asking(std::invocable<State&> auto setUp) {
    const auto state = Make<State>();
    setUp(*state);
    return state;
  }

  // One question of every kind that can be about a single symbol.
  std::vector<Ref<IGameInputState>> QuestionsAbout(InstanceId symbol) {
    // The boost and the booster pack name no symbol. They still depend on it in the test of
    // removals, where the run has by then lost both symbols that the test gave it.
    return {Make<ReplaceSymbolsInputState>(std::vector{symbol}, 1, ReplacementStrategyType::UpgradeSymbol),
            Asking<DuplicateSymbolInstanceInputState>([&](auto& state) { state.EntityIds = {symbol}; }),
            Asking<BoostSymbolInstancesInputState>([&](auto& state) {
              state.AmountToBoost = 1;
              state.BoosterIds = {Booster()};
            }),
            Asking<PostPickerUpgradeRvOfferInputState>([&](auto& state) { state.TargetSymbolInstanceId = symbol; }),
            Asking<PostPickerBoostRvOfferInputState>([&](auto& state) {
              state.TargetSymbolInstanceId = symbol;
              state.PickedBoosterId = Booster();
            }),
            Asking<BoosterPackIAPOfferInputState>(
                [&](auto& state) { state.PackId = Pack(BoosterPackType::PlayerSelect, 1); }),
            Asking<LootGoblinEscapingInputState>([&](auto& state) { state.LootGoblinInstanceId = symbol; })};
  }

  // Completes the first stage in any world that ends with a replacement of symbols.
  const ReplaceSymbolsStageEndEventMetadata& CompleteAStageThatReplaces() {
    // Marks the stage as paid; the loop below then moves the run to the stage that it finds.
    Game().StageData.WasAwarded = true;
    for (const auto& [id, world] : Get<GameMetadataController>().Worlds()) {
      // The run itself serves as the cursor of the search: when the event is returned, WorldId and
      // the stage index already point to its stage.
      Game().WorldId = id;
      Game().StageData.StageMetaDataIndex = 0;
      for (const auto& stage : world->Stages()) {
        // The stage's configuration holds the event, so the returned reference doesn't depend on
        // the local handle.
        if (const auto event = platform::As<const ReplaceSymbolsStageEndEventMetadata>(stage->EndEvent)) return *event;
        ++Game().StageData.StageMetaDataIndex;
      }
    }
    throw platform::Exception("No stage ends with a replacement");
  }
};

TEST_F(OpenQuestions, OneAboutASymbolThatIsRemovedIsPassedOverAndTheAnswerSaysSo) {
  // This list about nobody serves to count the kinds, so a kind added to it is tested without a
  // change here.
  for (std::size_t kind = 0; kind < QuestionsAbout(Nobody).size(); ++kind) {
    const InstanceId reed = Own("Reed");
    const Ref<IGameInputState> question = QuestionsAbout(reed).at(kind);
    SCOPED_TRACE(question->ToString());
    WaitFor(question);
    // The pebble has nothing to do with the question, so the very same object must still be
    // waiting.
    EXPECT_EQ(Expect(OkSameInputState, Api.RemoveSymbol({Own("Pebble")}))->InputState, question);
    EXPECT_TRUE(platform::Is<PreSpinInputState>(Expect(Ok, Api.RemoveSymbol({reed}))->InputState));
  }
}

TEST_F(OpenQuestions, ARunThatWasStoredWithoutAnAnswerGoesOnAtTheLogin) {
  // Puts several questions into an emptied queue at once. The login has to pass over every one of
  // them to arrive at the spin.
  const auto expectToGoOn = [&](const std::vector<Ref<IGameInputState>>& questions) {
    Game().InputQueue = {};
    for (const auto& question : questions) Game().InputQueue.AddNewInputState(question, /*isFirst=*/false);
    EXPECT_TRUE(platform::Is<PreSpinInputState>(LogIn()->InputState));
  };
  expectToGoOn(QuestionsAbout(Nobody));

  const InstanceId reed = Own("Reed");
  // The symbol is there this time, but each question lacks something else, such as the entities to
  // pick from, the pack or the booster.
  expectToGoOn({Make<QuestionMarkInputState>(), Make<EntityPickInputState>(), Make<BoosterPackIAPOfferInputState>(),
                Asking<PostPickerBoostRvOfferInputState>([&](auto& state) { state.TargetSymbolInstanceId = reed; }),
                Asking<BoostSymbolInstancesInputState>([](auto& state) {
                  state.AmountToBoost = 1;
                  // A new id, which belongs to no booster of the content.
                  state.BoosterIds = {Guid::New()};
                })});
}

TEST_F(OpenQuestions, WhatARunGetsOnlyOnceIsNoLongerOfferedWhenItHasCome) {
  const auto beacon = Make<SymbolMetadataReferences>(IdOf("Beacon"));
  const auto reed = Make<SymbolMetadataReferences>(IdOf("Reed"));
  auto& picker = WaitFor<EntityPickInputState>();
  picker.PickMetadata = Make<SymbolPickEventMetadata>();
  picker.EntityMetadataReferencesList = {beacon, reed};
  // Removing an unrelated symbol makes the open question be looked at again; without a beacon in
  // the run both choices stay.
  Expect(OkSameInputState, Api.RemoveSymbol({Own("Pebble")}));
  EXPECT_THAT(picker.EntityMetadataReferencesList, ElementsAre(beacon, reed));

  Own("Beacon");
  // The beacon is owned by now, so the next look at the picker takes it off the list while the
  // reed stays.
  Expect(OkSameInputState, Api.RemoveSymbol({Own("Pebble")}));
  EXPECT_THAT(picker.EntityMetadataReferencesList, ElementsAre(reed));
}

TEST_F(OpenQuestions, AStagesReplacementAsksForWhatThereIsByNowAndForNothingBecomesAPicker) {
  const InstanceId first = Own("Reed"), second = Own("Reed");
  // The run must stand at a stage with such an event, because that event's picker is what the
  // question turns into at the end.
  const auto& event = CompleteAStageThatReplaces();
  auto& question =
      WaitFor(Make<ReplaceSymbolsInputState>(std::vector{first, second}, 2, ReplacementStrategyType::UpgradeSymbol));
  const InstanceId third = Own("Reed");  // picked while the question was waiting for its turn
  // The first reed drops out and the third joins, so there are still two for the two replacements.
  Expect(OkSameInputState, Api.RemoveSymbol({first}));
  EXPECT_THAT(question.SupportedEntityIds, ElementsAre(second, third));
  EXPECT_EQ(question.AmountToReplace, 2);
  // One reed is left, and the amount falls from 2 to 1 with it; otherwise the question could not
  // be answered.
  Expect(OkSameInputState, Api.RemoveSymbol({second}));
  EXPECT_EQ(question.AmountToReplace, 1);
  EXPECT_THAT(question.SupportedEntityIds, ElementsAre(third));

  // Nothing is left to replace, so the answer is Ok and a picker of the event's size takes the
  // question's place.
  Expect(Ok, Api.RemoveSymbol({third}));
  EXPECT_EQ(std::ssize(Awaited<EntityPickInputState>()->EntityMetadataReferencesList),
            event.FallBackPicker->TotalPickAmount);
}

TEST_F(OpenQuestions, BoostersMeantForSymbolsDrawnByLotGoToOthersWhenThoseAreGone) {
  const InstanceId first = Own("Reed"), second = Own("Reed"), third = Own("Reed");
  auto& question = WaitFor<BoostSymbolInstancesInputState>();
  question.AmountToBoost = 2;
  question.BoosterIds = {Booster(), Booster()};
  question.BoostRandomSymbols = {first, second};
  // The third reed takes the place of the second. The order is left open, as the symbols are drawn
  // by lot.
  Expect(OkSameInputState, Api.RemoveSymbol({second}));
  EXPECT_THAT(question.BoostRandomSymbols, testing::UnorderedElementsAre(first, third));
  // No reed is left to step in, so the list shrinks to one, and an answer with that single symbol
  // is accepted.
  Expect(OkSameInputState, Api.RemoveSymbol({first}));
  EXPECT_THAT(question.BoostRandomSymbols, ElementsAre(third));
  EXPECT_EQ(Expect(Ok, Api.BoostSymbolInstances({{third}}))->BoostedSymbols.size(), 1u);
}

TEST_F(OpenQuestions, AnOpenShopSellsNothingThatIsOfNoUse) {
  const InstanceId reed = Own("Reed");
  Get<InGameShopService>().SetInGameShopInputState(Context(), 0, 0, 0);
  // The shop has been queued behind the current state and must come to the front before it can be
  // awaited.
  Game().InputQueue.TryProgressToNextState();
  // Rich enough that the price can't be the reason for a refusal.
  Game().Inventory.InGameCurrencyAmount = 1000;
  InGameShopInputState& shop = *Awaited<InGameShopInputState>();
  const auto pack = Make<InGameBoosterPackShopOffer>();
  pack->BoosterPackId = Pack(BoosterPackType::Random);
  // It names no pack, and so it has to vanish from the shop, while the pack that is merely of no
  // use stays listed as unavailable.
  const auto unknown = Make<InGameBoosterPackShopOffer>();
  shop.BoosterPacks = {pack, unknown};
  Get<InGameShopService>().RegeneratePrices(Context(), shop);
  // Without this the later check would also pass for an offer that was unavailable from the start.
  ASSERT_TRUE(pack->IsAvailable);

  Expect(OkSameInputState, Api.RemoveSymbol({reed}));
  EXPECT_THAT(shop.BoosterPacks, ElementsAre(pack));
  EXPECT_FALSE(pack->IsAvailable);
  EXPECT_TRUE(shop.UpgradeSymbolData.SupportedEntities.IsEmpty());
  ExpectFailure("No symbol can take a booster",
                [&] { return Api.PurchaseInGameShopOffer(InGameShopPurchaseBoosterPackRequest{pack->OfferId, {}}); });
}

}  // namespace
}  // namespace engine
