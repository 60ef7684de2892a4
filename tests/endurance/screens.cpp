#include <fmt/format.h>

#include <utility>

#include "engine/config/worlds/hero_metadata.h"
#include "platform/scene/scenes.h"
#include "platform/ui/renderer.h"
#include "robot/screen_watch.h"
#include "tests/client/support/save.h"
#include "tests/endurance/trials.h"

namespace endurance {
namespace {

using namespace std::chrono_literals;

// Reports faults of the screen, on common and on tall phones, in English and in Spanish. Spanish words are longer.
robot::Options Watched(std::uint32_t seed, robot::Options options) {
  options.Height = std::array{1920, 2400, 2160}[seed / 2 % 3];
  options.Language = seed % 2 == 0 ? "English" : "Spanish";
  const auto report = [seed, pictures = 0](const std::vector<std::string>& faults) mutable {
    const std::string picture = fmt::format("{}screen_{}_{}.png", testing::TempDir(), seed, ++pictures);
    platform::Renderer::Capture(0.5f)->SavePng(picture);
    for (const std::string& fault : faults) ADD_FAILURE() << picture << ": " << fault;
  };
  options.AfterFrame = [watch = robot::ScreenWatch(report)]() mutable { watch.Look(); };
  return options;
}

TEST(Screens, CanBeReadOnceTheyHaveComeToRest) {
  ForEachSeed({2, 24}, 1h, [](std::uint32_t seed) {
    const Home home(seed);
    client::GamePlayer player(home.Game(), Watched(seed, home.Options()));
    robot::Autoplay(player).Runs(Size{1, 4});
  });
}

// In late stages the pages have the most text. The seed decides the hero and the world.
TEST(Screens, CanBeReadInLateStages) {
  ForEachSeed({2, 72}, 1h, [](std::uint32_t seed) {
    using enum engine::HeroType;
    const engine::HeroType hero = std::array{StartingHero, Knight, CrimeWorld}[seed % 3];
    client::Save save(hero);
    const auto& worlds = save.Get<engine::GameMetadataController>().GetHeroByType(hero)->WorldIds;
    // A hero who is unlocked late has already reached a later world, which a player can't lose again.
    const auto& progress = save.Player().Progress.HeroCatalog.GetOrCreateHeroDataByType(hero);
    const std::size_t world = seed / 3 % worlds.size();
    if (std::cmp_greater(world, progress.LastUnlockedWorldIndex)) save.InWorld(world);
    save.OwningEveryRelic().AfterStages(static_cast<std::int32_t>(seed % 8), seed);
    save.Player().PremiumShopData.ChestAmountByType.Clear();  // otherwise the chests of all levels would wait at once
    client::GamePlayer player(save, Watched(seed, {.Seed = seed}));
    robot::Autoplay autoplay(player);
    autoplay.BeforeTap = [&player](const platform::Scene& scene) {
      if (scene.Name() == "Game") player.PayTheStage();
    };
    autoplay.Spins(Size{4, 12});
  });
}

}  // namespace
}  // namespace endurance
