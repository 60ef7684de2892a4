#include "client/screens/spare/hero_icon.h"

#include "platform/scene/template.h"
#include "tests/client/support/game_player.h"

namespace client {
namespace {

TEST(HeroIcon, ShowsTheOldLevelUntilItRisesAndNoneWhileLocked) {
  GamePlayer player;
  auto& icon = platform::Template<HeroIconLevelUpController>("level_up/hero_icon")
                   .Instantiate(*platform::Node::World().Find("stageBar"));
  const auto show = [&](bool isLocked) {
    icon.SetData({"heroes/the_scribe", isLocked, 77, /*HasLevelUp=*/true});
    player.Wait(0.1f);
  };
  show(/*isLocked=*/true);
  EXPECT_FALSE(player.Sees("77"));
  show(/*isLocked=*/false);
  EXPECT_TRUE(player.Sees("77"));
  EXPECT_FALSE(player.Sees("78"));
  icon.PlayLevelUpAnimation();
  player.Until("78");
}

}  // namespace
}  // namespace client
