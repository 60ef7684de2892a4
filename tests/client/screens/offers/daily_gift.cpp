#include <fmt/format.h>

#include "client/contracts/meta_engine_bridge.h"
#include "client/contracts/screens/daily_rewards.h"
#include "client/integration/mirrors/entity_instances.h"
#include "client/integration/mirrors/owned_equipment.h"
#include "client/screens/daily_rewards/coordinator_handler.h"
#include "client/screens/reminders/permission.h"
#include "client/state/quests/daily_bonus.h"
#include "engine/dto/responses/account_responses.h"
#include "engine/dto/responses/claim_responses.h"
#include "tests/client/screens/offers/support.h"

namespace client {

namespace {

class DailyGift : public OffersTest {
 protected:
  void OpenFromTheShop() {
    if (!Player.IsOpen("Shop")) Player.Tap("Shop");
    Player.Wait(1);
    Player.Tap("dailyGift");
    UntilOpen("DailyRewards");
  }
};

TEST_F(DailyGift, IsClaimedOnceFromTheShopWhichThenCountsDownToTheNext) {
  const auto relicsBefore = Player.Get<IEquipmentContext>().Owned().Count();
  OpenFromTheShop();
  Player.Tap("claimButton");

  Player.Until([&] { return Player.Get<IEquipmentContext>().Owned().Count() > relicsBefore; }, "it has been given");
  EXPECT_FALSE(Player.CanTap("claimButton"));
  EXPECT_THAT(EventsSent(Player, "claim_daily_bonus"), testing::ElementsAre(testing::HasSubstr("DayIndex=0")));
  Player.Tap("close");
  Player.UntilClosed("DailyRewards");
  EXPECT_FALSE(Player.CanTap("claimLabel"));

  const auto seconds = Player.Get<DailyBonusClientModel>().NextClaimTimeInSeconds();
  const std::int32_t before = seconds.Value();
  Player.Wait(3);
  EXPECT_NEAR(seconds.Value(), before - 3, 1);
}

TEST(DailyGifts, CountTheCopiesOfAClaimedRelicOnce) {
  Save save;
  const platform::Guid almanac = save.IdOf("Almanac");
  GamePlayer player(save.AtLevel(5).OwningEveryRelic());
  Finish(player, player.Get<IMetaEngineBridge>().ClaimDailyReward());
  Finish(player, player.Get<IMetaEngineBridge>().RefreshPlayerData());
  const EquipmentInstance& relic = **player.Get<IEquipmentContext>().Owned().Find(almanac);
  const platform::Task<> shown = ShowDailyReward(player.Get<ScenesController>());
  player.Until(fmt::format("{}/{}", relic.ReplicasAmount(), relic.LevelUpCost()->ReplicaAmountCost));
}

TEST(DailyGifts, ComeOnceADayAndAgainIfTheGameWasClosedOnThem) {
  GamePlayer player(Save().AtLevel(5));
  player.Skip(24);
  for (int starts = 0; starts < 2; ++starts) {
    player.Restart();
    player.UntilOpen("DailyRewards");
  }
  player.Tap("close");
  player.Play(0);
  player.Restart();
  player.Wait(2);
  EXPECT_FALSE(player.IsOpen("DailyRewards"));
}

TEST_F(DailyGift, AClaimThatTheEngineRefusesGivesNothingAndLosesItsButton) {
  const std::int64_t florins = Florins();
  OpenFromTheShop();
  // The gift is claimed without the window's knowledge, so the engine refuses the next claim.
  Finish(Player, Player.Get<IMetaEngineBridge>().ClaimDailyReward());
  Player.ExpectError("GenericCrashlyticsException: received Invalid Response");
  Player.Tap("claimButton");

  EXPECT_EQ(Florins(), florins);
  EXPECT_FALSE(Player.Sees("Claim"));
  EXPECT_THAT(EventsSent(Player, "claim_daily_bonus"), testing::IsEmpty());
}

TEST_F(DailyGift, ATrackOfThemBeginsAnewAndTheSeventhIsFollowedByTheOfferOfRemindersHoweverSoonItIsClosed) {
  const DailyBonusClientModel& gift = Player.Get<DailyBonusClientModel>();
  std::vector<int> asked;
  for (int day = 0; day < 21; ++day) {
    ASSERT_EQ(gift.DailyBonusIndex().Value(), day);
    OpenFromTheShop();
    Player.Tap("claimButton");
    Player.Tap("close");
    Player.UntilClosed("DailyRewards");
    Player.Wait(2);
    if (Player.IsOpen("LocalNotificationPopup")) {
      asked.push_back(day + 1);
      Player.Tap("declineButton");
      Player.UntilClosed("LocalNotificationPopup");
    }
    Player.Skip(24);
    Finish(Player, Player.Get<IMetaEngineBridge>().RefreshPlayerData());
  }
  EXPECT_EQ(gift.DailyBonusIndex().Value(), 0);
  EXPECT_THAT(asked, testing::ElementsAre(7));
}

TEST_F(DailyGift, OfTheSeventhDayLogsNothingIfTheGameIsClosedWhileItFlies) {
  for (int day = 0; day < 6; ++day) {
    Finish(Player, Player.Get<IMetaEngineBridge>().ClaimDailyReward());
    Player.Skip(24);
    Finish(Player, Player.Get<IMetaEngineBridge>().RefreshPlayerData());
  }
  OpenFromTheShop();
  Player.Tap("claimButton");
  Player.Wait(0.1f);
  EXPECT_NO_THROW(Player.Quit());
}

}  // namespace

}  // namespace client
