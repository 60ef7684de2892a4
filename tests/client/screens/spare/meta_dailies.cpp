#include "client/screens/spare/meta_dailies.h"

#include "tests/client/support/journal.h"
#include "tests/client/support/save.h"

namespace client {
namespace {

TEST(MetaDailies, OpensOnTheGiftUntilThereAreQuests) {
  GamePlayer player(Save().AtLevel(1).Since(1));
  const platform::Task<> popup = ShowMetaDailies(player.Get<ScenesController>());
  player.Until([&] { return player.CanTap("claimButton"); }, "the gift is offered");
  EXPECT_FALSE(player.CanTap("questsPage"));
  player.Wait(1);
  player.Tap("close");
  Finish(player, popup);
}

TEST(MetaDailies, ItsTabsTurnThePageOrLeadToTheSeason) {
  GamePlayer player(Save().AtLevel(5));
  const platform::Task<> popup = ShowMetaDailies(player.Get<ScenesController>());
  player.Until([&] { return player.CanTap("streakInfoButton"); }, "the quests are shown");
  player.Wait(1);
  player.Tap("giftPage");
  player.Until([&] { return player.CanTap("claimButton"); }, "the gift is offered");
  EXPECT_FALSE(player.CanTap("streakInfoButton"));
  player.Tap("seasonPage");
  Finish(player, popup);
  EXPECT_TRUE(player.Get<ScenesController>().GetLoadedSceneController(SceneConsts::DailyQuestsAndSeasonPass));
}

}  // namespace
}  // namespace client
