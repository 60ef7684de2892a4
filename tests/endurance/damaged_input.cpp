#include <filesystem>
#include <regex>

#include "app/sandboxed/sandboxed_game.h"
#include "client/integration/mirrors/player_data.h"
#include "client/integration/store/player_prefs_keys.h"
#include "client/showcase/showcase.h"
#include "platform/core/files.h"
#include "platform/device/preferences.h"
#include "platform/scene/assets.h"
#include "platform/scene/validation.h"
#include "robot/sight.h"
#include "sandbox/server/stand_in_server.h"
#include "tests/client/support/game_player.h"
#include "tests/client/support/save.h"
#include "tests/endurance/damage.h"
#include "tests/endurance/trials.h"

namespace endurance {
namespace {

namespace fs = std::filesystem;
using namespace std::chrono_literals;
using client::GamePlayer;
using client::TemporaryHome;
using platform::ReadFile;

// Half of them the player or the runs, which hold the most that can be wrong.
std::string AnyTextsKey(const std::string& preferences, std::mt19937& dice) {
  using namespace client::PlayerPrefsKeys;
  if (dice() % 2 == 0) return std::string(dice() % 2 == 0 ? PlayerKey : GamesKey);
  std::vector<std::string> keys;
  const std::regex entry(R"(\ntext \d+ \d+ (\S+) )");
  for (std::sregex_iterator found(preferences.begin(), preferences.end(), entry), end; found != end; ++found)
    keys.push_back((*found)[1]);
  return keys[dice() % keys.size()];
}

constexpr std::string_view WholeFile = "the file";

struct Harm {
  Harm(std::string_view name, const std::string& before, std::mt19937& dice) : Text(Damage(before, dice)) {
    const auto at = static_cast<std::size_t>(std::ranges::mismatch(before, Text).in1 - before.begin());
    Place = std::string(name) + ": " + Text.substr(at - std::min<std::size_t>(at, 150), 200);
  }

  std::string Text;
  std::string Place;  // for whoever has to understand a failure
};

// The file as a whole, or one text in it.
Harm DamagePreferences(const std::string& path, std::mt19937& dice) {
  const std::string file = ReadFile(path);
  if (dice() % 10 == 0) {
    const Harm harm(WholeFile, file, dice);
    platform::ReplaceFile(path, harm.Text);
    return harm;
  }
  platform::Preferences preferences(path);
  const std::string key = AnyTextsKey(file, dice);
  const Harm harm(key, preferences.GetString(key), dice);
  preferences.SetString(key, harm.Text);
  preferences.Save();
  return harm;
}

bool IsKeptIn(const std::string& home, const std::string& text) {
  return std::ranges::any_of(fs::directory_iterator(home), [&text](const fs::path& file) {
    return file.filename().string().starts_with("preferences") && ReadFile(file).find(text) != std::string::npos;
  });
}

TEST(DamagedPreferences, ArePlayedOnOrToldOfAndKept) {
  std::array<TemporaryHome, 5> ages;
  for (std::uint32_t age = 0; age < (IsAtFullSize() ? ages.size() : 1); ++age) {
    const auto settleIn = [&] {
      GamePlayer(client::Save().Then([age](client::Save& save) { Age(save, age); }), {.Launch = {ages[age].Path}})
          .Play(4);
    };
    ASSERT_EQ(Process(5min, settleIn).AwaitOutcome(), "");
  }
  ForEachSeed({8, 2000}, 5min, [&ages](std::uint32_t seed) {
    const TemporaryHome home;
    fs::copy(ages[IsAtFullSize() ? seed % ages.size() : 0].Path, home.Path);
    std::mt19937 dice(seed);
    const Harm harm = DamagePreferences(home.Path + "/preferences", dice);
    SCOPED_TRACE(harm.Place);

    robot::Player player(app::SandboxedGame(app::Tutorial::LeftOut), {.Launch = {home.Path}});
    player.ExpectAnyError();
    bool wasTold = false;
    robot::Autoplay autoplay(player);
    autoplay.BeforeTap = [&](const platform::Scene&) { wasTold = wasTold || player.CanTap("Play on"); };
    EXPECT_NO_THROW(autoplay.Spins(2));
    player.Quit();
    // Harm to the file may leave its frame whole, and then only the text that it has hit is set aside.
    const bool isKept =
        IsKeptIn(home.Path, harm.Text) || (harm.Place.starts_with(WholeFile) && IsKeptIn(home.Path, ".damaged "));
    EXPECT_TRUE(isKept || !wasTold);
  });
}

TEST(DamagedScenes, AreSoundOrNamedWithTheirLine) {
  ForEachSeed({4, 1500}, 5min, [](std::uint32_t seed) {
    std::mt19937 dice(seed);
    std::string path;
    platform::Game game = app::SandboxedGame(app::Tutorial::LeftOut);
    game.Start = [&, start = game.Start](const platform::Launch& launch) {
      platform::Assets& assets = platform::TheAssets();
      const std::vector<std::string> files = assets.List(dice() % 3 == 0 ? "templates" : "scenes");
      path = files[dice() % files.size()];
      assets.Add(path, Damage(assets.Text(path), dice));
      start(launch);
    };
    try {
      robot::Player player(game);
      player.ExpectAnyError();
      client::RegisterShowcase();
      const platform::Problems problems = platform::ValidateAssets();
      for (const std::string& problem : problems.Lines())
        EXPECT_THAT(problem, testing::ContainsRegex("^assets/[a-z_0-9/]+\\.yaml:[0-9]+: .")) << path;
      player.Wait(2);
      player.Shot("/dev/null", 0.1f);
    } catch (const platform::AssetError& error) {
      EXPECT_THAT(error.Message(), testing::HasSubstr("assets/")) << path;
    }
  });
}

TEST(DamagedAnswers, KeepNobodyFromPlaying) {
  ForEachSeed({2, 300}, 10min, [](std::uint32_t seed) {
    const TemporaryHome home;
    const robot::Options options{.Launch = {home.Path}, .Seed = seed};
    GamePlayer player(client::Save().AtLevel(7), options);
    player.ExpectAnyError();
    const auto before = player.Get<client::PlayerDataController>().PlayerId().Value();
    std::mt19937 dice(seed);
    int damaged = 0;
    player.Get<sandbox::StandInServer>().TamperWithAnswers([&](std::string answer) {
      if (dice() % 2 == 0) return answer;
      ++damaged;
      return Damage(std::move(answer), dice);
    });

    const auto tryToTap = [&player](std::string_view words) {
      player.Wait(1.5f);
      if (player.CanTap(words)) player.Tap(words);
    };
    for (int day = 0; damaged < 5; ++day) {
      ASSERT_LT(day, 10) << "The server is hardly asked";
      player.Restart();
      player.Play(0);
      for (const auto words : {"tournamentTab", "Join", "Play", "That's me"}) tryToTap(words);
      player.Play(1);
      tryToTap("leaderboard");
      player.Play(0);
      player.Skip(24);
    }
    player.Get<sandbox::StandInServer>().TamperWithAnswers(nullptr);
    EXPECT_EQ(player.Get<client::PlayerDataController>().PlayerId().Value(), before);
  });
}

}  // namespace
}  // namespace endurance
