#include "tests/support/lobby_bench.h"

namespace engine {

TEST(HeroChoice, IsAmongThoseThatTheLevelHasUnlocked) {
  using enum ResponseResultType;
  LobbyBench bench;
  const auto chooseKnight = [&] { return bench.Api.ChangeHero({HeroType::Knight}); };
  bench.Enter(1);
  EXPECT_THAT(bench.ExpectRefused(Fail, chooseKnight), Logged("locked hero"));
  EXPECT_THAT(bench.ExpectRefused(Fail, [&] { return bench.Api.ChangeHero({static_cast<HeroType>(77)}); }),
              Logged("unknown hero"));

  bench.Enter(2);
  EXPECT_EQ(bench(chooseKnight())->Player->SelectedHero, HeroType::Knight);
  EXPECT_THAT(bench.ExpectRefused(Ok, chooseKnight), Logged("Warning: tried to swap to the same hero"));
}

}  // namespace engine
