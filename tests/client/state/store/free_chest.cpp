#include "client/integration/mirrors/player_data.h"
#include "client/state/store/free_chest_controller.h"
#include "engine/dto/premium_shop_dto.h"
#include "tests/client/support/game_player.h"

namespace client {
namespace {

TEST(FreeChest, ComesByItselfWhenItsCountdownEnds) {
  GamePlayer player;
  const auto cooldown = player.Get<FreeChestController>().FreeChestCooldown();
  const auto stock = [&] { return player.Get<PlayerDataController>().PremiumShopDto().Value()->FreeChestsAmount; };
  const std::int64_t before = stock();
  const std::int32_t seconds = cooldown.Value().value();

  player.Pause();
  player.Skip((seconds - 5) / 3600.0);
  player.Resume();
  player.Wait(2);
  EXPECT_EQ(stock(), before);
  player.Wait(5);
  EXPECT_EQ(stock(), before + 1);
  EXPECT_GT(cooldown.Value(), 3600);
}

}  // namespace
}  // namespace client
