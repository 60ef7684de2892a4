#include "robot/overlaps.h"

#include "tests/endurance/trials.h"

namespace endurance {
namespace {

using namespace std::chrono_literals;

// On common and on tall phones, in English and in Spanish, whose words are longer.
TEST(Overlaps, HideNothingOnceTheyHaveComeToRest) {
  ForEachSeed({2, 24}, 1h, [](std::uint32_t seed) {
    const Home home(seed);
    robot::Options options = home.Options();
    options.Height = seed % 4 < 2 ? 1920 : 2400;
    options.Language = seed % 2 == 0 ? "English" : "Spanish";
    robot::OverlapWatch watch([](const std::vector<robot::Overlap>& overlaps) {
      for (const robot::Overlap& overlap : overlaps) ADD_FAILURE() << overlap.ToString();
    });
    options.AfterFrame = [&watch] { watch.Look(); };
    client::GamePlayer player(home.Game(), std::move(options));
    robot::Autoplay(player).Runs(Size{1, 4});
  });
}

}  // namespace
}  // namespace endurance
