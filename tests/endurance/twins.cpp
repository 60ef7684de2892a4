// Twins are players who start from the same save and do the same things. The game of one of them is closed or killed on
// the way. In the end they must own the same.
#include <fmt/format.h>

#include <deque>
#include <filesystem>

#include "client/contracts/screens/progress_map.h"
#include "client/contracts/screens/quests.h"
#include "client/integration/engine_host/engine_host.h"
#include "client/integration/mirrors/game_data.h"
#include "client/integration/mirrors/player_data.h"
#include "client/integration/store/player_prefs_game_access.h"
#include "client/state/quests/quests_content.h"
#include "client/state/quests/retention_milestones.h"
#include "client/state/quests/season_pass_context.h"
#include "client/ui/scenes/scenes_controller.h"
#include "engine/dto/player_dto.h"
#include "engine/model/player/player.h"
#include "engine/model/run/game.h"
#include "platform/async/application.h"
#include "platform/device/preferences.h"
#include "platform/text/localization.h"
#include "sandbox/services/simulated_adverts.h"
#include "sandbox/services/simulated_store.h"
#include "tests/endurance/belongings.h"
#include "tests/endurance/deals.h"
#include "tests/endurance/fate.h"
#include "tests/endurance/moments.h"
#include "tests/endurance/trials.h"

namespace endurance {
namespace {

using namespace std::chrono_literals;
using client::GamePlayer;
using client::TemporaryHome;

std::uint64_t SpinsMade() {
  return platform::TheScenes().Global().Get<client::EngineHost>().Store().GetPlayerState()->Cooldown.SpinCounter;
}

// Saves begin with different numbers of spins. So spins are counted in laps, and all twins play on to the same spin of
// a lap.
constexpr std::uint64_t Lap = 8;

// Plays up to the board that waits for the next spin, and accepts all adverts and offers on the way.
void PlayOn(GamePlayer& player, std::optional<std::uint64_t> spinOfLap = {}) {
  robot::Autoplay autoplay(player);
  autoplay.TakesOffers = true;
  autoplay.Choose = FatedChoice();
  autoplay.Spins(0);
  player.Wait(2);  // a popup may be on its way
  autoplay.Spins(0);
  while (spinOfLap && SpinsMade() % Lap != *spinOfLap) autoplay.Spins(1);
}

// All twins open the season's page, because a visit claims the rewards there, and some twins come there anyway.
void ComeByTheSeason(GamePlayer& player) {
  if (!player.Get<client::SeasonPassContext>().IsFeatureUnlocked().Value()) return;
  player.OpenTab("seasonTab");
  player.Wait(1);
  PlayOn(player);
}

// Opens the quests directly, because after the first spin no button of the board leads there.
void ComeByTheQuests(GamePlayer& player) {
  if (!player.Get<client::QuestsContentController>().IsFeatureUnlocked().Value()) return;
  client::ShowQuestsWindow(player.Get<client::ScenesController>()).Forget();
  player.Wait(1);
  PlayOn(player);
}

void ComeByTheMilestones(GamePlayer& player) {
  if (!player.Get<client::RetentionMilestoneRewardContext>().HasClaimAble().Value()) return;
  client::ShowRetentionMilestoneReward(player.Get<client::ScenesController>()).Forget();
  player.Wait(1);
  PlayOn(player);
}

// Plays in a process of its own. If `moments` names a folder, copies of the home are kept there from the start on.
void Play(const Home& home, const std::string& path, const std::function<void(GamePlayer&)>& play,
          const std::string& moments = {}) {
  const std::string outcome = Process(10min, [&] {
                                robot::Options options = home.Options();
                                options.Launch.Home = path;
                                std::optional<Moments> watching;
                                if (!moments.empty()) watching.emplace(path, moments);
                                GamePlayer player(Fated(home.Game()), options);
                                play(player);
                                watching.reset();
                                Write(BelongingsIn(platform::TheScenes().Global()), path + "/belongings");
                              }).AwaitOutcome();
  EXPECT_EQ(outcome, "") << "in " << path;
}

void ExpectTheSame(std::vector<std::string> homes, std::string_view counted = {}) {
  // A home has no belongings if playing there has failed, which is already reported.
  std::erase_if(homes, [](const std::string& home) { return !std::filesystem::exists(home + "/belongings"); });
  ASSERT_FALSE(homes.empty());
  Count("twins", static_cast<int>(homes.size()));
  const auto read = [counted](const std::string& home) {
    const Belongings all = ReadBelongings(home + "/belongings");
    const auto isCounted = [counted](const auto& one) { return one.first.ends_with(counted); };
    return counted.empty() ? all : Belongings{{"amount", fmt::to_string(std::ranges::count_if(all, isCounted))}};
  };
  const Belongings whole = read(homes.back());
  for (const std::string& home : homes) {
    const std::string difference = Difference(whole, read(home));
    if (!difference.empty())
      ADD_FAILURE() << home.substr(home.rfind('/') + 1) << " of " << homes.size() << ":\n" << difference;
  }
}

Belongings RunsIn(const std::string& home) {
  Belongings runs = ReadBelongings(home + "/belongings");
  std::erase_if(runs, [](const auto& one) { return !one.first.starts_with("run of"); });
  return runs;
}

TEST(Twins, PlayOnAlikeWhereverTheGameIsKilled) {
  ForEachSeed({1, 100}, 1h, [](std::uint32_t seed) {
    // Messages are left out, because one that would open by itself waits in the inbox after a restart.
    const Home home(seed, app::SampleMessages::LeftOut);
    const TemporaryHome moments;
    const std::uint64_t end = seed % Lap;
    Play(home, home.Path(), [&](GamePlayer& player) {
      PlayOn(player, (end + Lap - 1) % Lap);
      const Moments watching(home.Path(), moments.Path);
      PlayOn(player, end);
      platform::PerApplication<platform::Preferences>().Save();  // the last move may still be on its way to the disk
    });
    const auto homes = Moments::In(moments.Path);
    // Runs are compared before anybody plays on, because a player who has lost a spin would make the same one again.
    Play(home, homes.back(), [](GamePlayer&) {});
    EXPECT_EQ(Difference(RunsIn(home.Path()), RunsIn(homes.back())), "") << "after a restart";
    for (const std::string& path : homes) {
      Play(home, path, [&](GamePlayer& player) {
        PlayOn(player, end);
        // The quests are opened for all twins, because their window opens by itself only after a start. Some twins have
        // that start before the spin, and others after it.
        ComeByTheQuests(player);
      });
    }
    ExpectTheSame(homes);
  });
}

TEST(Twins, PlayOnAlikeWhereverAStartIsKilled) {
  ForEachSeed({1, 40}, 1h, [](std::uint32_t seed) {
    const Home home(seed, app::SampleMessages::LeftOut);
    const TemporaryHome moments;
    const auto playOn = [](GamePlayer& player) {
      PlayOn(player);
      // Everything that is complete is claimed now, because otherwise the next start would claim it by itself.
      ComeByTheQuests(player);
      ComeByTheMilestones(player);
    };
    Play(home, home.Path(), playOn, moments.Path);
    const auto homes = Moments::In(moments.Path);
    for (const std::string& path : homes) Play(home, path, playOn);
    ExpectTheSame(homes);
  });
}

// The player joins the tournament as another hero, who also plays the run after it. The first hero's own run must
// remain.
TEST(Twins, KeepTheirOwnRunWhereverTheGameIsKilledOnTheWayToTheRegattaAndOn) {
  ForEachSeed({1, 1}, 1h, [](std::uint32_t) {
    const Home home([](client::Save& save) { save.AtLevel(7).AfterStages(1); });
    const TemporaryHome moments;
    Play(home, home.Path(), [&](GamePlayer& player) {
      player.OpenTab("tournamentTab");
      player.Tap("The Knight");
      player.Wait(1);
      const Moments watching(home.Path(), moments.Path);
      player.Tap("Join");
      player.Tap("That's me");
      PlayOn(player);
      EXPECT_TRUE(player.Get<client::GameDataController>().IsInTournament());
      auto& race = player.Get<client::EngineHost>().Store().GetCurrentlyActiveGame()->StageData;
      race.RemainingStageSpins = 1;
      race.Balance = -1'000;
      robot::Autoplay(player).Until([&] { return player.CanTap("completeButton"); });
      PlayOn(player);
    });
    std::vector<std::string> homes = Moments::In(moments.Path);
    for (std::size_t i = 0; i < homes.size(); i += IsAtFullSize() ? 1 : 10) {
      Play(home, homes[i], [](GamePlayer& player) {
        player.Play(0);
        const auto own =
            player.Get<client::PlayerDataController>().LastPlayerDto().Value()->GameRunsOverviewDto.GetGameOverview(
                engine::HeroType::StartingHero, engine::GameModeType::Standard);
        EXPECT_TRUE(own && own->AmountOfStagesCompleted == 1);
        auto& run = player.Get<client::GameDataController>();
        if (run.IsInTournament()) EXPECT_EQ(run.CurrentHero(), engine::HeroType::Knight);
      });
    }
    Count("starts", static_cast<int>(homes.size()));
  });
}

// Something that the player does before a tap, and that must change nothing.
struct Manner {
  const char* Name;
  void (*BeforeTap)(GamePlayer& player, platform::Vector2 point);
};

constexpr std::array Manners = {
    Manner{"taps twice",
           [](GamePlayer& player, platform::Vector2 point) {
             // In this popup a second tap would put the symbol back.
             if (player.IsOpen("SymbolPickFromInventoryPopup")) return;
             player.Tap(point);
             player.Wait(0.12f);
           }},
    Manner{"changes the language",
           [](GamePlayer& player, platform::Vector2) {
             platform::TheLocalization().SetLanguage(player.Draw(2) == 0 ? "Spanish" : "English");
             player.Wait(0.5f);
           }},
    Manner{"looks around",
           [](GamePlayer& player, platform::Vector2) {
             static constexpr std::array Places{"satchel", "modifiers", "stageTitle", "worldInfoButton"};
             const char* const place = Places[player.Draw(Places.size())];
             if (!player.CanTap("spin") || !player.CanTap(place)) return;
             player.Tap(place);
             player.Wait(0.5f);
             player.Press(platform::Key::Back);
             player.Wait(0.5f);
           }},
    Manner{"looks at another app",
           [](GamePlayer& player, platform::Vector2) {
             player.Pause();
             player.Resume();
           }},
};
constexpr Manner Plainly{"just plays", [](GamePlayer&, platform::Vector2) {}};

TEST(Twins, PlayOnAlikeInWhateverManner) {
  ForEachSeed({1, 50}, 1h, [](std::uint32_t seed) {
    const Home home(seed, app::SampleMessages::LeftOut);
    const TemporaryHome copies;
    std::vector<std::string> homes;
    for (const Manner& manner : {Manners[(seed - 1) % Manners.size()], Plainly}) {
      std::filesystem::copy(home.Path(), homes.emplace_back(copies.Path + "/" + manner.Name));
      Play(home, homes.back(), [&](GamePlayer& player) {
        robot::Autoplay autoplay(player);
        autoplay.Choose = [&, choose = FatedChoice()](const auto& choices) mutable {
          const std::size_t choice = choose(choices);
          manner.BeforeTap(player, choices[choice].Point);
          return choice;
        };
        if (!IsAtFullSize()) return autoplay.Spins(6);
        autoplay.Runs(1);
      });
    }
    ExpectTheSame(homes);
  });
}

void Pay(GamePlayer& player, const Deal& deal) {
  if (deal.Price != Price::Money) return;
  player.Get<sandbox::SimulatedStore>().Deliver(deal.ProductId(), "receipt");
  player.Wait(1);
}

// Plays up to the board, and takes everything that waits on the way.
void PlayOnPast(GamePlayer& player, const Deal& deal) {
  PlayOn(player);
  if (deal.ComeBack) deal.ComeBack(player);
  PlayOn(player, deal.LastSpin);
  ComeByTheSeason(player);
}

// The store reports the payment again after each restart. The player must still get the goods only once.
TEST(Twins, GetWhatTheyAreOwedOnceWheneverTheGameIsKilled) {
  ForEachSeed({3, static_cast<int>(Deals().size())}, 1h, [](std::uint32_t seed) {
    const Deal& deal = Deals()[(seed - 1) % Deals().size()];
    SCOPED_TRACE(deal.Name);
    const Home home(deal.Prepare);
    const TemporaryHome moments;
    Play(home, home.Path(), [&](GamePlayer& player) {
      auto& store = player.Get<sandbox::SimulatedStore>();
      auto& adverts = player.Get<sandbox::SimulatedAdverts>();
      std::optional<Moments> watching;
      const auto watch = [&] {
        if (!watching) watching.emplace(home.Path(), moments.Path);
      };
      deal.GoThere(player);
      player.Until([&] { return player.CanTap(deal.Button); }, deal.Button);
      if (deal.Price == Price::Nothing) watch();
      if (deal.Price == Price::Advert) adverts.Script = {sandbox::SimulatedAdverts::Outcome::Watch};
      if (deal.Price == Price::Money) store.Script = {sandbox::SimulatedStore::Outcome::Silence};
      const auto advert = adverts.Succeeded.Add([&](auto&&...) { watch(); });
      player.Tap(deal.Button);
      player.Until([&] { return store.Script.empty() && adverts.Script.empty(); }, "its price has been asked");
      if (deal.Price == Price::Money) watch();
      Pay(player, deal);
      PlayOnPast(player, deal);
    });
    const auto homes = Moments::In(moments.Path);
    for (const std::string& path : homes) {
      Play(home, path, [&](GamePlayer& player) {
        Pay(player, deal);
        PlayOnPast(player, deal);
      });
    }
    ExpectTheSame(homes, deal.Gives);
  });
}

struct Answer {
  const char* Name;
  std::deque<sandbox::SimulatedStore::Outcome> OfTheStore;
};

// The player pays at once or after cancelling first, or the store confirms the payment when the game no longer waits.
TEST(Twins, GetWhatTheyPayForHoweverTheStoreAnswers) {
  using enum sandbox::SimulatedStore::Outcome;
  static const Answer answers[] = {{"late", {Silence}}, {"after a refusal", {Cancel, Buy}}, {"at once", {Buy}}};
  std::vector<const Deal*> sales;
  for (const Deal& deal : Deals()) {
    if (deal.Price == Price::Money) sales.push_back(&deal);
  }
  ForEachSeed({1, static_cast<int>(sales.size())}, 1h, [&](std::uint32_t seed) {
    const Deal& deal = *sales[(seed - 1) % sales.size()];
    SCOPED_TRACE(deal.Name);
    const Home home(deal.Prepare);
    const TemporaryHome copies;
    std::vector<std::string> homes;
    for (const auto& [name, ofTheStore] : answers) {
      if (deal.IsOfferedOnce && ofTheStore.front() == Cancel) continue;
      std::filesystem::copy(home.Path(), homes.emplace_back(copies.Path + "/" + name));
      Play(home, homes.back(), [&](GamePlayer& player) {
        auto& store = player.Get<sandbox::SimulatedStore>();
        store.Script = ofTheStore;
        deal.GoThere(player);
        while (!store.Script.empty()) {
          player.Tap(deal.Button);
          player.Wait(2);
        }
        if (ofTheStore.front() == Silence) {
          player.Wait(52);
          Pay(player, deal);
        }
        PlayOnPast(player, deal);
      });
    }
    ExpectTheSame(homes, deal.Gives);
  });
}

}  // namespace
}  // namespace endurance
