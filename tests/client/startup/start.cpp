#include "client/showcase/showcase.h"
#include "platform/scene/validation.h"
#include "tests/client/support/game_player.h"

namespace client {

TEST(Assets, NoneHasAProblem) {
  const GamePlayer player;
  RegisterShowcase();
  EXPECT_THAT(platform::ValidateAssets().Lines(), testing::IsEmpty());
}

}  // namespace client
