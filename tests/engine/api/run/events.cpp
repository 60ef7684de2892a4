/*
 * Exercises the questions a run puts to the player between spins: question marks, announced relic
 * pickers, the escaping loot goblin and advert offers. A typical test makes one input state the
 * awaited one, answers it through the API, and checks which state is awaited next and what the
 * answer changed. Behind many of them lies the same concern: an answer must neither settle the
 * stage too early nor drop or double a question in the queue.
 */
#include "engine/config/entities/relic_metadata.h"
#include "engine/config/pickers/relic_picker.h"
#include "engine/config/run/loot_goblin_config.h"
#include "engine/config/run/question_mark.h"
#include "engine/config/run/question_mark_options.h"
#include "engine/config/shop/advert_offers.h"
#include "engine/contracts/relic_picks.h"
#include "tests/engine/api/run/run_requests_bench.h"

namespace engine {
namespace {

using platform::Guid;
using platform::Make;
using testing::ElementsAre;
using testing::HasSubstr;
using enum ResponseResultType;

struct EventRequests : RunRequestsBench {
  // Fills the player's collection up to a total of count, not by count: after a call with 1, a
  // call with 6 adds five. Setting a relic that is already owned does not raise the total, so the
  // loop passes over it, and it ends with fewer when the metadata runs out. Relics tied to a hero
  // or kept out of pickers are left aside.
  void OwnRelicsOfNoHero(std::size_t count) {
    for (const auto& [id, relic] : Get<GameMetadataController>().Relics()) {
      if (Player().RelicData.Relics.Count() == count) break;
      if (!relic->HeroType && relic->AppearsInPicker) Player().RelicData.Relics.Set(id, {.TypeId = id});
    }
  }

  // Sets up the moment after the last spin, with a goblin in the inventory that is about to leave.
  // The balance decides how the stage would end: the tests use 1000 for a stage that is paid and 0
  // for one that is not. The final 3 is the number of spins an extension gives.
  LootGoblinEscapingInputState& GoblinEscapesWith(std::int64_t balance) {
    Game().StageData.RemainingStageSpins = 0;
    Game().StageData.Balance = balance;
    Game().LootGoblinData = {{}, IdOf("Bog Imp"), Own("Bog Imp")};
    return WaitFor(LootGoblinEscapingInputState::TryCreateLootGoblinEscapingInputState(
        Game(), Content.GameConfig->LootGoblinConfig->ExtendStageBundleId, 3));
  }
};

TEST_F(EventRequests, EveryAnswerFailsWhereItIsNotAskedFor) {
  // Run twice, first while a game-over state is awaited and then with no run at all, since both
  // must give the same refusals.
  const auto expectAllToFail = [&] {
    // Taking a pointer to member lets the compiler deduce the request type, so that the bare
    // braces in the call build an empty request of the right kind for each operation.
    const auto fails = [&]<class Response, class Request>(Reply<Response> (GameApi::*operation)(Request)) {
      ExpectFailure("while in state", [&] { return (Api.*operation)({}); });
    };
    const auto each = [&](auto... operations) { (fails(operations), ...); };
    each(&GameApi::ReplaceSymbols, &GameApi::DuplicateSymbolInstance, &GameApi::BoostSymbolInstances,
         &GameApi::ActivateEntityManually, &GameApi::PerformQuestionMarkChoice, &GameApi::ProcessPreRelicPickState,
         &GameApi::ExtendStageForEscapingLootGoblin, &GameApi::LetEscapingLootGoblinEscape,
         &GameApi::HandlePostSymbolPickRvOffer, &GameApi::GetRerollTokensFromRv, &GameApi::GetInGameShopTokensRv,
         &GameApi::SkipInGameShopTokensRv, &GameApi::IsIapBoosterPackApplicable, &GameApi::PurchaseIapBoosterPack,
         &GameApi::SkipIapBoosterPack, &GameApi::UpgradeSymbolInGameShop, &GameApi::RerollInGameShopOffers,
         &GameApi::WatchRvInGameShop, &GameApi::CloseInGameShop);
    // This operation is called with two kinds of request, which empty braces could not tell apart,
    // so each is named.
    ExpectFailure("while in state", [&] { return Api.PurchaseInGameShopOffer(InGameShopPurchaseRequest{}); });
    ExpectFailure("while in state",
                  [&] { return Api.PurchaseInGameShopOffer(InGameShopPurchaseBoosterPackRequest{}); });
    // These two refuse with messages of their own instead of the one about the state.
    ExpectFailure("unavailable", [&] { return Api.GetRemoveTokensFromRv({}); });
    ExpectFailure("No special event", [&] { return Api.SpecialEventPick({}); });
  };
  WaitFor<GameOverInputState>();
  expectAllToFail();
  Expect(Ok, Api.EndGame({}));
  expectAllToFail();
  // Checked only after the run has ended, because a symbol may be removed while some other
  // question is open.
  ExpectFailure("while in state", [&] { return Api.RemoveSymbol({1}); });
}

TEST_F(EventRequests, AQuestionMarkTakesAnEligibleOptionAndIsPassedWhenItHasNone) {
  const auto trade = Make<QuestionMarkReplaceSymbolsOptionMetadata>();
  // The option needs one symbol to trade, so whether it is eligible depends on what the inventory
  // holds.
  trade->NumberOfSymbolsToReplace = 1;
  const auto event = Make<QuestionMarkMetadata>();
  event->Id = Guid::New();
  event->Options = {trade};
  Content.QuestionMarkEvents.push_back(event);
  Load();

  WaitFor<QuestionMarkInputState>().QuestionMarkMetadataId = event->Id;
  // Nothing is owned that could be traded, so the answer is accepted, the event is passed and play
  // goes on to the spin.
  Expect(Ok, Api.PerformQuestionMarkChoice({0}));
  EXPECT_TRUE(Awaited<PreSpinInputState>());

  Own("Pebble");
  WaitFor<QuestionMarkInputState>().QuestionMarkMetadataId = event->Id;
  // With a single option 0 is the sole valid index, and -1 and 1 lie just outside it. The refusals
  // leave the event open, as the valid choice after them shows.
  for (const std::int32_t index : {-1, 1, 999}) {
    ExpectFailure("Question Mark ID", [&] { return Api.PerformQuestionMarkChoice({index}); });
  }
  Expect(Ok, Api.PerformQuestionMarkChoice({0}));
  EXPECT_TRUE(Awaited<ReplaceSymbolsInputState>());
}

TEST_F(EventRequests, AnAnnouncedRelicPickerIsThatOfTheStagesCompletedOrIsPassedForWantOfRelics) {
  auto& config = Configure(&GameConfigMetadata::RelicPickerConfig);
  // The first slot opens with one relic. The second, which belongs to stage index 0, asks for 100,
  // more than this test ever hands out.
  config.SlotUnlockConfigs.resize(2);
  config.SlotUnlockConfigs[0].AmountOfRelicsUnlocked = 1;
  config.SlotUnlockConfigs[1].StageIndex = 0;
  config.SlotUnlockConfigs[1].AmountOfRelicsUnlocked = 100;
  // Answering the announcement succeeds either way; the result tells whether a picker followed or
  // the announcement was simply passed.
  const auto opensPicker = [&] {
    WaitFor<PreRelicPickInputState>();
    Expect(Ok, Api.ProcessPreRelicPickState({}));
    return static_cast<bool>(Awaited<EntityPickInputState>());
  };
  OwnRelicsOfNoHero(1);
  EXPECT_FALSE(opensPicker()) << "the slot is open, but a picker needs three";
  OwnRelicsOfNoHero(6);
  EXPECT_TRUE(opensPicker());
  // One completed stage moves the question from the opening slot to the slot with StageIndex 0.
  // Six relics are too few for its 100, so no picker opens although one just did.
  Game().GameSessionData.StagesCompleted = 1;
  EXPECT_FALSE(opensPicker()) << "the first stage's own slot is locked";
}

TEST_F(EventRequests, TheOpeningSlotGetsOnePickerAlsoWhenARelicIsGainedWhileItIsAnnounced) {
  WaitFor<PreRelicPickInputState>();
  OwnRelicsOfNoHero(6);
  // Looks for pickers that new relics have made due. The opening slot is already announced, so
  // this must add nothing; the queue count of 1 at the end would be 2 otherwise.
  Get<IRelicPickService>().TryAddMissingRelicPickerInputState(Context(), /*isHeroSpecific=*/false);
  Expect(Ok, Api.ProcessPreRelicPickState({}));
  EXPECT_TRUE(Awaited<EntityPickInputState>());
  EXPECT_EQ(Game().InputQueue.Count(), 1u);
}

TEST_F(EventRequests, SpinsThatAreBoughtForTheGoblinCanBePlayedThoughTheStageIsPaid) {
  GoblinEscapesWith(1000);
  const std::int64_t gems = Player().Resources.GetValueByType(MetaGameResourceType::HardCurrency);
  EXPECT_EQ(Expect(Ok, Api.ExtendStageForEscapingLootGoblin({}))->RewardsFromBundle.size(), 1u);
  // The bundle's one reward is gems, so the balance rises here instead of falling.
  EXPECT_GT(Player().Resources.GetValueByType(MetaGameResourceType::HardCurrency), gems);
  EXPECT_TRUE(Awaited<PreSpinInputState>());
  EXPECT_EQ(Game().StageData.RemainingStageSpins, 3);
  // A balance of 1000 would complete the stage, but not while the three extra spins are still to
  // be played.
  EXPECT_EQ(Game().GameSessionData.StagesCompleted, 0);

  // The helper has set the spins back to 0, so the 3 found below were granted anew: an unknown
  // bundle makes the request fail, yet the run gets its spins.
  GoblinEscapesWith(0).ExtendStageBundleId = Guid::New();
  Expect(Fail, Api.ExtendStageForEscapingLootGoblin({}));
  EXPECT_EQ(Game().StageData.RemainingStageSpins, 3);
  EXPECT_THAT(TakeProblems(), ElementsAre("Error: Failed to buy premium bundle"));
}

TEST_F(EventRequests, SpinsThatAreBoughtForTheGoblinOutlastTheQuestionsBehindItsOffer) {
  GoblinEscapesWith(1000);
  const auto behind = Make<PostPickerUpgradeRvOfferInputState>();
  behind->TargetSymbolInstanceId = Own("Reed");
  // Queued behind the goblin's offer, so it is answered after the spins are granted. Answering it
  // must not settle the stage and swallow them.
  Game().InputQueue.AddNewInputState(behind, /*isFirst=*/false);
  Expect(Ok, Api.ExtendStageForEscapingLootGoblin({}));
  Expect(Ok, Api.HandlePostSymbolPickRvOffer({false}));
  EXPECT_TRUE(Awaited<PreSpinInputState>());
  EXPECT_EQ(Game().StageData.RemainingStageSpins, 3);
  EXPECT_EQ(Game().GameSessionData.StagesCompleted, 0);
}

TEST_F(EventRequests, WhenTheGoblinIsGoneTheLastSpinDecides) {
  // The id is copied out of the state, because the answer that follows disposes of the question.
  const InstanceId goblin = GoblinEscapesWith(0).LootGoblinInstanceId;
  Expect(Ok, Api.LetEscapingLootGoblinEscape({}));
  EXPECT_FALSE(Owned(goblin) || Game().LootGoblinData);
  EXPECT_TRUE(Awaited<GameOverInputState>());

  // The same answer with a paid stage: the run moves on by one stage instead of ending.
  GoblinEscapesWith(1000);
  Expect(Ok, Api.LetEscapingLootGoblinEscape({}));
  EXPECT_EQ(Game().GameSessionData.StagesCompleted, 1);
}

TEST_F(EventRequests, AnAdvertImprovesThePickOnlyIfItWasWatched) {
  const InstanceId reed = Own("Reed");
  WaitFor<PostPickerUpgradeRvOfferInputState>().TargetSymbolInstanceId = reed;
  // Declining is a valid answer and returns no new entity state; the same offer is then made again
  // and accepted.
  EXPECT_FALSE(Expect(Ok, Api.HandlePostSymbolPickRvOffer({false}))->NewEntityState);
  EXPECT_FALSE(Owned(reed)->References.IsUpgraded());

  WaitFor<PostPickerUpgradeRvOfferInputState>().TargetSymbolInstanceId = reed;
  EXPECT_TRUE(Expect(Ok, Api.HandlePostSymbolPickRvOffer({true}))->NewEntityState->IsUpgraded());

  auto& boost = WaitFor<PostPickerBoostRvOfferInputState>();
  boost.TargetSymbolInstanceId = reed;
  // The booster is fixed when the offer is made, so the check can name the exact one the symbol
  // receives.
  boost.PickedBoosterId = Booster();
  Expect(Ok, Api.HandlePostSymbolPickRvOffer({true}));
  EXPECT_EQ(Owned(reed)->References.BoosterId(), Booster());
}

TEST_F(EventRequests, AdvertsGiveTokensWithinTheirLimitsAndNeverCostThePicker) {
  auto& config = Configure(&GameConfigMetadata::InGameRvConfig);
  // Both kinds of token get the same limits: two adverts a run, six a day, three tokens each, and
  // no threshold to reach first.
  for (TokenRvConfig* const kind : {&config.RemoveTokenRvConfig, &config.RerollTokenRvConfig}) {
    kind->ContentLocker = UnlockedContentLocker::Instance();
    kind->MinStagesCompletedForEligibility = kind->MinTokensUsedForEligibility = 0;
    kind->MaxRvsInARun = 2;
    kind->MaxRvsInADay = 6;
    kind->TokensRewardAmount = 3;
  }
  Game().Inventory.RemoveTokens = Game().Inventory.RerollTokens = 0;
  Own("Pebble");
  Expect(Ok, Api.Spin({1}));
  const auto picker = Awaited<EntityPickInputState>();
  // A picker without a reroll price cannot be rerolled, so the advert for reroll tokens is refused
  // until a price is set.
  picker->RerollPrice.reset();
  ExpectFailure("rerollPrice is null", [&] { return Api.GetRerollTokensFromRv({}); });

  picker->RerollPrice = 10;
  const platform::DateTime firstDay = Clock.Now.Date();
  EXPECT_EQ(Expect(OkSameInputState, Api.GetRerollTokensFromRv({}))->AmountOfTokensGiven, 3);
  Clock.Now = Clock.Now.AddDays(1);
  Expect(OkSameInputState, Api.GetRerollTokensFromRv({}));
  // The run's limit of 2 is what refuses the third advert, as the daily limit of 6 is far off. Two
  // adverts at three tokens make the 6 checked next.
  ExpectFailure("unavailable", [&] { return Api.GetRerollTokensFromRv({}); });
  EXPECT_EQ(Game().Inventory.RerollTokens, 6);
  // Moving the clock on by a day has not restarted the count: it stands at 2 and still carries the
  // date of the first advert.
  EXPECT_EQ(Player().PlayerRvData.RerollTokenRvAmountWatchedToday, 2);
  EXPECT_EQ(Player().PlayerRvData.RerollTokenRvWatchDateUtc, firstDay);

  Expect(OkSameInputState, Api.GetRemoveTokensFromRv({}));
  // Refused after a single advert although two a run are allowed, so the count is not the only
  // limit on remove tokens.
  ExpectFailure("unavailable", [&] { return Api.GetRemoveTokensFromRv({}); });
  EXPECT_EQ(Game().Inventory.RemoveTokens, 3);
  EXPECT_EQ(Game().InGameRvData.LastRemoveTokensRvWatchedUtc, Clock.Now);
  // The same picker object is still awaited, so none of the adverts used up the pick.
  EXPECT_EQ(Awaited<EntityPickInputState>(), picker);
}

}  // namespace
}  // namespace engine
