#include <set>

#include "app/sandboxed/sandboxed_game.h"
#include "platform/scene/scenes.h"
#include "tests/client/support/game_player.h"
#include "tests/endurance/trials.h"

namespace endurance {
namespace {

using namespace std::chrono_literals;

// A level, what it has opened, and the next stage.
constexpr std::size_t MostPages = 3;

const std::set<std::string, std::less<>> PartsOfTheRun{"Picker",
                                                       "PickerRVOffer",
                                                       "MidRunShop",
                                                       "BoosterPackOpening",
                                                       "SymbolPickFromInventoryPopup",
                                                       "EntityInfoPopup",
                                                       "QuestionMarkEvent",
                                                       "StageEndMap",
                                                       "Common"};
// A festival's prize isn't among them: it comes when it is won.
const std::set<std::string, std::less<>> News{"KinoaCustomOneButtonOneImageTemplate",
                                              "KinoaLocalizationPopupTemplate",
                                              "RollingOffer",
                                              "SpecialOfferPopup",
                                              "DailyQuests",
                                              "DailyRewards",
                                              "ConsecutiveLogin",
                                              "LocalNotificationPopup"};

TEST(Pages, BetweenTwoSpinsAreFewAndTellOnlyOfTheRun) {
  ForEachSeed({1, 16}, 1h, [](std::uint32_t seed) {
    client::GamePlayer player(app::SandboxedGame(app::Tutorial::Played, app::SampleMessages::Sent), {.Seed = seed});
    robot::Autoplay autoplay(player);
    platform::Weak<const platform::Scene> run;
    std::vector<std::string> pages;
    autoplay.BeforeTap = [&](const platform::Scene& scene) {
      if (scene.Name() != "Game") {
        if (!PartsOfTheRun.contains(scene.Name()) && (pages.empty() || pages.back() != scene.Name()))
          pages.push_back(scene.Name());
        return;
      }
      // What lies in the shop is a visit of the player's own, to which a lesson may lead.
      if (run.Get() == &scene && std::ranges::count(pages, "Shop") == 0) {
        EXPECT_LE(pages.size(), MostPages) << testing::PrintToString(pages);
        for (const std::string& page : pages) EXPECT_FALSE(News.contains(page)) << page;
      }
      run = scene;
      pages.clear();
    };
    autoplay.Runs(Size{4, 12});
  });
}

// What ends the run asks about it, and isn't counted. The next run tells its own rule. After a victory there may be a
// level-up, or what it has unlocked.
constexpr std::size_t MostPagesAfterADefeat = 3;
constexpr std::size_t MostPagesAfterAVictory = 4;
constexpr std::size_t MostPagesAfterALaunch = 2;  // the gift of a day, and what is new

TEST(Pages, AtARunsEntranceAreFew) {
  ForEachSeed({1, 16}, 1h, [](std::uint32_t seed) {
    client::GamePlayer player(app::SandboxedGame(app::Tutorial::LeftOut, app::SampleMessages::Sent), {.Seed = seed});
    robot::Autoplay autoplay(player);
    bool isToBeWon = false;
    std::vector<std::string> pages;
    autoplay.BeforeTap = [&](const platform::Scene& scene) {
      const bool isOfTheRun = scene.Name() == "Game" || scene.Name() == "OutOfSpins";
      if (isOfTheRun) pages.clear();
      if (isOfTheRun && isToBeWon) player.PayTheStage();
      // The map goes by itself, gifts may be chests, whose contents burst out of them, and some worlds begin with a
      // pick.
      static const std::set<std::string, std::less<>> Others{"StageEndMap", "GatchaScreen", "GenericRewardDisplay",
                                                             "Picker"};
      const bool isPage = !isOfTheRun && !Others.contains(scene.Name());
      // Whoever comes back to a run's end from a gift finds nothing new there.
      if (isPage && std::ranges::find(pages, scene.Name()) == pages.end()) pages.push_back(scene.Name());
    };
    const auto expectFew = [&](std::size_t most) {
      autoplay.Spins(0);
      EXPECT_LE(pages.size(), most) << testing::PrintToString(pages);
    };
    for (int run = 1; run <= Size{6, 20}; ++run) {
      isToBeWon = run % 2 == 0;
      const platform::Weak<platform::Scene> played = platform::TheScenes().Find("Game");
      autoplay.Until([&played] { return !played; });
      expectFew(isToBeWon ? MostPagesAfterAVictory : MostPagesAfterADefeat);
      if (run % 3 != 0) continue;
      player.Skip(24);
      player.Restart();
      pages.clear();
      autoplay.Spins(0);
      std::erase(pages, "HeroLevelUp");  // of the run before, if the game was closed over it
      expectFew(MostPagesAfterALaunch);
    }
  });
}

}  // namespace
}  // namespace endurance
