/*
 * Sends the offers that a client adds to a run on its own account, marks for an advert and paid
 * booster packs, and then answers them. An accepted offer joins the input queue behind whatever is
 * already waiting, so the sending request leaves the current state as it is. The tests cover the
 * order of the queue, offers that are dropped, and packs that survive a wrong choice.
 */
#include "tests/engine/api/run/run_requests_bench.h"

namespace engine {
namespace {

using platform::Guid;
using enum ResponseResultType;

struct OfferRequests : RunRequestsBench {
  auto OfferMarks(std::int32_t amount) { return Api.ClientTrustAddInGameShopTokensRvInputState({Guid::New(), amount}); }
  auto OfferPack(const Guid& pack) { return Api.ClientTrustAddBoosterIapInputState({Guid::New(), pack}); }

  const Guid PackOfTwo = Pack(BoosterPackType::PlayerSelect, 2);
};

TEST_F(OfferRequests, MarksWaitTheirTurnAndAreTakenOrLeft) {
  constexpr std::int32_t most = std::numeric_limits<std::int32_t>::max();
  Game().Inventory.InGameCurrencyAmount = 5;
  // Already waiting, so both offers below have to queue behind it.
  WaitFor<InGameShopTokensRvInputState>().AmountOfInGameCurrency = 100;
  Expect(OkSameInputState, OfferMarks(25));
  Expect(OkSameInputState, OfferMarks(most));
  ExpectFailure("cannot take", [&] { return OfferMarks(-1); }, OkSameInputState);

  // Drops the waiting 100 marks, so the balance is still 5 when the 25 are taken, which gives 30.
  Expect(Ok, Api.SkipInGameShopTokensRv({}));
  EXPECT_EQ(Expect(Ok, Api.GetInGameShopTokensRv({}))->AmountOfInGameCurrencyAdded, 25);
  EXPECT_EQ(Game().Inventory.InGameCurrencyAmount, 30);
  // Adding the largest value to 30 would overflow, so the balance stops at the maximum.
  Expect(Ok, Api.GetInGameShopTokensRv({}));
  EXPECT_EQ(Game().Inventory.InGameCurrencyAmount, most);
}

TEST_F(OfferRequests, NoneIsQueuedThatDoesNotFitOrComesTooLate) {
  // Ignored means that the answer is OkSameInputState and that no problem is reported, unlike an
  // unknown pack, which is.
  const auto expectIgnored = [&](auto send) { EXPECT_THAT(ExpectRefused(OkSameInputState, send), testing::IsEmpty()); };
  Own("Pebble");
  // One Pebble is too few for a pack that boosts two.
  expectIgnored([&] { return OfferPack(PackOfTwo); });
  ExpectFailure("can't be found", [&] { return OfferPack(Guid::New()); }, OkSameInputState);

  // With a second Pebble the pack would fit, so from here on it is the finished run that turns
  // offers away.
  Own("Pebble");
  WaitFor<GameOverInputState>();
  expectIgnored([&] { return OfferPack(PackOfTwo); });
  expectIgnored([&] { return OfferMarks(5); });
  Expect(Ok, Api.EndGame({}));
  expectIgnored([&] { return OfferPack(PackOfTwo); });
}

TEST_F(OfferRequests, APackThatIsPaidForOutlastsARefusedChoice) {
  const InstanceId first = Own("Pebble"), second = Own("Pebble");
  // Four symbols in all, enough for two packs of two.
  for (int more = 0; more < 2; ++more) Own("Pebble");
  Expect(OkSameInputState, OfferPack(PackOfTwo));
  Expect(OkSameInputState, OfferPack(PackOfTwo));
  Game().InputQueue.TryProgressToNextState();
  EXPECT_TRUE(Expect(OkSameInputState, Api.IsIapBoosterPackApplicable({}))->isApplicable);
  // A missing choice is refused but the pack stays queued, so the next request can still use it.
  ExpectFailure("Could not apply", [&] { return Api.PurchaseIapBoosterPack({}); });
  EXPECT_EQ(Expect(Ok, Api.PurchaseIapBoosterPack({std::vector{first.Id, second.Id}}))->BoostedSymbols.size(), 2u);

  Expect(Ok, Api.SkipIapBoosterPack({}));

  WaitFor<BoosterPackIAPOfferInputState>().PackId = Guid::New();
  // A pack that does not exist fails as well, but its question is closed and play goes on.
  Expect(Fail, Api.PurchaseIapBoosterPack({}));
  EXPECT_THAT(TakeProblems(), testing::ElementsAre(testing::HasSubstr("Could not find")));
  EXPECT_TRUE(Awaited<PreSpinInputState>());
}

}  // namespace
}  // namespace engine
