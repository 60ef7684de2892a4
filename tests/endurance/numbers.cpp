// Players hold what a page has told against what comes of it, and remember each number that was wrong. So does this.
#include <regex>

#include "client/integration/mirrors/game_data.h"
#include "platform/scene/scenes.h"
#include "tests/client/support/game_player.h"
#include "tests/client/support/save.h"
#include "tests/endurance/trials.h"

namespace endurance {
namespace {

using namespace std::chrono_literals;

// That the screen tells in such words: the pattern's groups.
std::vector<std::int64_t> NumbersIn(const std::regex& pattern) {
  std::vector<std::int64_t> numbers;
  for (const std::string& text : robot::VisibleTexts()) {
    std::smatch match;
    if (!std::regex_search(text, match, pattern)) continue;
    for (std::size_t i = 1; i < match.size() && match[i].matched; ++i) {
      std::string digits = match[i];
      std::erase(digits, ',');
      numbers.push_back(std::stoll(digits));
    }
    break;
  }
  return numbers;
}

class Reader {
 public:
  explicit Reader(const client::GamePlayer& player) : _player(player) {}

  void Look(const platform::Scene& scene) {
    if (scene.Name() == "StageEndMap") ReadNextToll();
    if (scene.Name() == "QuestionMarkEvent") _toll.reset();  // whose answer may change it
    if (scene.Name() == "Game") Compare();
  }

  void ExpectTruth() const {
    Count("spins were foretold", _forecasts);
    Count("of them brought less", _tooHigh);
    Count("of them brought more", _tooLow);
    EXPECT_GT(_forecasts, 0);
    EXPECT_LE(_tooHigh, 2 + _forecasts / 5);
    EXPECT_LE(_tooLow, 2 + _forecasts / 4);
  }

 private:
  struct Toll {
    std::int64_t Stage;
    std::int64_t Coins;
  };

  // The least and the most, or the only one.
  static std::vector<std::int64_t> ReadForecast() {
    static const std::regex Words("^(?:usually|[0-9]+ spins for) ([0-9,]+)(?:–([0-9,]+))?");
    return NumbersIn(Words);
  }

  void ReadNextToll() {
    static const std::regex Words("^Stage ([0-9]+): ([0-9,]+) in ");
    const std::vector<std::int64_t> told = NumbersIn(Words);
    if (!told.empty()) _toll = {told[0], told[1]};
  }

  void Compare() {
    auto& run = _player.Get<client::GameDataController>();
    const std::int64_t spins = run.TotalSpinAmountInGame().Value(), balance = run.StageCurrency().Data().Value();
    const std::int64_t stage = run.PresentStageIndex().Data().Value() + 1;
    const std::vector<std::int64_t> foretold = std::exchange(_forecast, ReadForecast());
    if (spins == _spins) return;
    // A stage that is paid takes its balance along.
    if (!foretold.empty() && stage == _stage) {
      const std::int64_t gain = balance - _balance;
      ++_forecasts;
      _tooHigh += gain < foretold.front();
      _tooLow += gain > foretold.back();
    }
    if (_toll && _toll->Stage == stage) {
      EXPECT_EQ(run.StageCost().Data().Value(), _toll->Coins);
      Count("tolls were told before");
    }
    _toll.reset();
    _spins = spins;
    _balance = balance;
    _stage = stage;
  }

  const client::GamePlayer& _player;
  std::vector<std::int64_t> _forecast;
  std::optional<Toll> _toll;
  std::int64_t _spins = 0, _balance = 0, _stage = 0;
  int _forecasts = 0, _tooHigh = 0, _tooLow = 0;
};

TEST(Numbers, ComeTrue) {
  ForEachSeed({2, 40}, 1h, [](std::uint32_t seed) {
    using enum engine::HeroType;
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
