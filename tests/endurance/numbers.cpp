// Checks that numbers that a page announces are true afterwards, because players notice each wrong one.
#include <regex>

#include "client/integration/mirrors/game_data.h"
#include "platform/scene/scenes.h"
#include "tests/client/support/game_player.h"
#include "tests/client/support/save.h"
#include "tests/endurance/trials.h"

namespace endurance {
namespace {

using namespace std::chrono_literals;

// Compares the toll that a stage's announcement shows with the toll that the player has to pay.
class Reader {
 public:
  explicit Reader(const client::GamePlayer& player) : _player(player) {}

  // Called before each tap. A toll that was read stays pending through other scenes until the
  // board appears, is compared there once and is then cleared, so that later taps on the board
  // don't count it again.
  void Look(const platform::Scene& scene) {
    if (scene.Name() == "DifficultyStageModifiers") _toll = ReadToll();
    if (scene.Name() != "Game" || !_toll) return;
    EXPECT_EQ(_player.Get<client::GameDataController>().StageCost().Data().Value(), *_toll);
    _toll.reset();
    ++_tolls;
  }

  void ExpectTruth() const {
    Count("tolls were told before", _tolls);
    // Without this, the test would also pass if the announcement's wording changed and no toll was
    // ever read.
    EXPECT_GT(_tolls, 0);
  }

 private:
  static std::optional<std::int64_t> ReadToll() {
    // From "1,250 in 5 spins" this takes "1,250", which becomes 1250 once the comma is gone. Texts
    // that don't begin with the number are passed over.
    static const std::regex Words("^([0-9,]+) in [0-9]+ spin");
    for (const std::string& text : robot::VisibleTexts()) {
      std::smatch match;
      if (!std::regex_search(text, match, Words)) continue;
      std::string digits = match[1];
      std::erase(digits, ',');
      return std::stoll(digits);
    }
    return std::nullopt;
  }

  const client::GamePlayer& _player;
  std::optional<std::int64_t> _toll;
  int _tolls = 0;
};

TEST(Numbers, ComeTrue) {
  ForEachSeed({2, 40}, 1h, [](std::uint32_t seed) {
    using enum engine::HeroType;
    // The seed also picks the stages below. Seed 8 gives CrimeWorld after 2 stages, and six seeds
    // in a row cover all six pairs.
    client::Save save(std::array{StartingHero, Knight, CrimeWorld}[seed % 3]);
    client::GamePlayer player(save.AtLevel(8).OwningEveryRelic().AfterStages(static_cast<int>(seed % 6), seed),
                              {.Seed = seed});
    robot::Autoplay autoplay(player);
    Reader reader(player);
    autoplay.BeforeTap = [&](const platform::Scene& scene) { reader.Look(scene); };
    autoplay.Spins(Size{20, 80});
    reader.ExpectTruth();
  });
}

}  // namespace
}  // namespace endurance
