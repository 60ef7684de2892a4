#include <set>

#include "app/sandboxed/sandboxed_game.h"
#include "platform/scene/scenes.h"
#include "tests/client/support/game_player.h"
#include "tests/endurance/trials.h"

namespace endurance {
namespace {

using namespace std::chrono_literals;

// Players are asked these questions only once, so they aren't counted.
bool IsAskedOnce(const platform::Scene& scene) {
  return scene.Name() == "RateUsPopUp" || scene.Name() == "LocalNotificationPopup";
}

// For example a level-up, what it has unlocked, and the announcement of the next stage.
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
// These pages must not come between two spins. A festival's prize and the quests' window aren't among them, because
// they come when something is reached.
const std::set<std::string, std::less<>> News{"KinoaCustomOneButtonOneImageTemplate",
                                              "KinoaLocalizationPopupTemplate",
                                              "RollingOffer",
                                              "SpecialOfferPopup",
                                              "DailyRewards",
                                              "ConsecutiveLogin"};

TEST(Pages, BetweenTwoSpinsAreFewAndTellOnlyOfTheRun) {
  ForEachSeed({1, 16}, 1h, [](std::uint32_t seed) {
    client::GamePlayer player(app::SandboxedGame(app::Tutorial::Played, app::SampleMessages::Sent), {.Seed = seed});
    robot::Autoplay autoplay(player);
    platform::Weak<const platform::Scene> run;
    std::vector<std::string> pages;
    autoplay.BeforeTap = [&](const platform::Scene& scene) {
      if (scene.Name() != "Game") {
        const bool isCounted = !PartsOfTheRun.contains(scene.Name()) && !IsAskedOnce(scene);
        if (isCounted && (pages.empty() || pages.back() != scene.Name())) pages.push_back(scene.Name());
        return;
      }
      // If the shop was open, the pages aren't counted, because the player went there. A lesson may have led them.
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

// The page that ends the run isn't counted. The next run begins with a page about its rule. After a victory there may
// also be a level-up, or something that it has unlocked.
constexpr std::size_t MostPagesAfterADefeat = 3;
constexpr std::size_t MostPagesAfterAVictory = 4;
// The day's gift and the quests' window. On some days also the gift for coming back, or a festival's prize.
constexpr std::size_t MostPagesAfterALaunch = 3;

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
      // These aren't counted: the map closes by itself, gifts may be chests, whose contents come on screens of their
      // own, and some worlds begin with a pick.
      static const std::set<std::string, std::less<>> Others{"StageEndMap", "GatchaScreen", "GenericRewardDisplay",
                                                             "Picker"};
      const bool isPage = !isOfTheRun && !Others.contains(scene.Name()) && !IsAskedOnce(scene);
      // A page that opens again counts once. For example, a gift leads back to the page of the run's end.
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
      std::erase(pages, "HeroLevelUp");  // belongs to the run before, if the game was closed while it was open
      expectFew(MostPagesAfterALaunch);
    }
  });
}

}  // namespace
}  // namespace endurance
