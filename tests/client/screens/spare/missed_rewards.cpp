#include "client/screens/spare/missed_rewards.h"

#include "tests/client/support/journal.h"

namespace client {
namespace {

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
