#include <gmock/gmock.h>

#include "client/contracts/service_settings.h"
#include "client/notifications/compensation.h"
#include "client/screens/owed_rewards/missed_rewards.h"
#include "tests/client/support/journal.h"

namespace client {
namespace {

TEST(Compensation, IsShownOnlyWhenAskedForAndOneAfterTheOther) {
  GamePlayer player;
  player.Get<ServiceSettings>().SupportEmail = "help@quillmere.invalid";
  player.Get<EngineNotificationsContainer>().AddNotifications(
      {platform::Make<engine::PermaItemCompensationNotification>(40),
       platform::Make<engine::MigrationFromPlayerV5EquipmentCompensationNotification>(15000)});
  player.Wait(1);
  EXPECT_FALSE(player.CanTap("Collect"));

  platform::Node& world = platform::Node::World();
  world.GetInChildren<PermaItemLostCompensationNotificationHandler>()->Handle().Forget();
  player.Until("40 gems");
  const platform::Task<> second = world.GetInChildren<MigrationFromV5CompensationNotificationHandler>()->Handle();
  player.Tap("Write to us");
  EXPECT_THAT(Journalled(player, {"mailto:help@quillmere.invalid"}), testing::SizeIs(1));
  player.Tap("Collect");
  player.Until("15,000 gems");
  player.Tap("Collect");
  Finish(player, second);

  const platform::Task<> third =
      ShowCompensation(player.Get<ScenesController>(), engine::MigrationFromPlayerV6EndlessWorldUpdate(150));
  player.Until("150 gems");
  player.Tap("Collect");
  Finish(player, third);
}

TEST(MissedRewards, AreListedAndFlyOffOnClosing) {
  GamePlayer player;
  const platform::Task<> popup = ShowNeededToBeClaimedScene(
      player.Get<ScenesController>(), {{ClientRewardType::HardCurrency, 37}, {ClientRewardType::SoftCurrency, 412}});
  player.Until("412");
  EXPECT_TRUE(player.Sees("37"));
  player.Tap("Collect");
  Finish(player, popup);

  const platform::Task<> empty = ShowNeededToBeClaimedScene(player.Get<ScenesController>(), {});
  player.Tap("close");
  Finish(player, empty);
}

}  // namespace
}  // namespace client
