// The tutorial's script counts on its world: the first run is decided in its second stage by what has been picked, and
// the second is won.
#include <fmt/ranges.h>
#include <gmock/gmock.h>

#include <set>

#include "engine/config/entities/relic_metadata.h"
#include "engine/config/entities/symbol_metadata.h"
#include "engine/config/shop/premium_shop.h"
#include "engine/config/shop/relic_shop.h"
#include "engine/config/tutorial/tutorial_config.h"
#include "engine/model/entity/metadata_references.h"
#include "engine/model/run/entity_pick.h"
#include "engine/model/run/input_states.h"
#include "tests/support/api_bench.h"

namespace engine {
namespace {

using Picks = std::vector<std::int32_t>;

// Every way through so many offers of three.
std::vector<Picks> EveryWayToPick(int offers) {
  std::vector<Picks> ways{{}};
  for (int offer = 0; offer < offers; ++offer) {
    for (const Picks& way : std::exchange(ways, {})) {
      for (const std::int32_t card : {0, 1, 2}) ways.emplace_back(way).push_back(card);
    }
  }
  return ways;
}

class Newcomer : ApiBench {
 public:
  explicit Newcomer(std::int32_t seed) {
    Random.SetSeed(seed);
    LogIn();
  }

  void SkipToTheSecondRun() {
    Player().Progress.StatisticsTracker.GamesPlayed = 1;
    const auto chest = Content.GameConfig->PremiumShopConfig->RelicShopConfig->RelicChestFtueConfig.FtueChestId;
    Player().PremiumShopData.IncreaseChestAmount(chest, 1);
    (*this)(Api.OpenEquipmentChest({chest}));
  }

  // What happens, a word each.
  std::string Play(const Picks& picks) {
    (*this)(Api.SetActiveGameToHeroGame({HeroType::StartingHero}));
    (*this)(Api.ProcessPreRelicPickState({}));
    std::string story;
    for (auto pick = picks.begin(); Game().GameSessionData.StagesCompleted < 2;) {
      const auto offer = Awaited<EntityPickInputState>();
      if (Awaited<PreSpinInputState>()) {
        story += Spin();
      } else if (!offer) {
        return story + (Awaited<GameOverInputState>() ? "lost" : "?");
      } else if (offer->PickMetadata->IsSkippable && Game().GameSessionData.StagesCompleted == 1) {
        story += "skip ";
        (*this)(Api.PickEntity({PickActionType::Skip, 0}));
      } else {
        story += "pick ";
        (*this)(Api.PickEntity({.PickedIndex = pick == picks.end() ? 0 : *pick++}));
      }
    }
    return story + "won";
  }

  bool BeginsWithAPickAfter(std::uint32_t runs) {
    Player().Progress.StatisticsTracker.GamesPlayed = runs;
    (*this)(Api.SetActiveGameToHeroGame({HeroType::StartingHero}));
    return static_cast<bool>(Awaited<EntityPickInputState>());
  }

  std::string Relic() {
    return Get<GameMetadataController>().GetRelicById(Game().Inventory.Relics().front()->TypeId())->Name;
  }

  std::vector<bool> HasActivated;  // for each spin

 private:
  std::string Spin() {
    EXPECT_EQ(Game().Inventory.RemoveTokens, 0) << "The script counts on every symbol that the player has";
    HasActivated.push_back(!EventsOf<ComponentActivatedEvent>(*(*this)(Api.Spin({1}))).empty());
    return "spin ";
  }
};

TEST(TutorialWorld, TheFirstRunIsDecidedOnItsLastSpinByWhatIsPicked) {
  // Of twenty runs.
  const auto wins = [](const Picks& picks) {
    int won = 0;
    for (std::int32_t seed = 1; seed <= 20; ++seed) {
      Newcomer player(seed);
      const std::string story = player.Play(picks);
      won += story.ends_with("won") ? 1 : 0;
      EXPECT_EQ(story.substr(0, story.rfind(' ')), "spin pick spin pick spin skip spin pick spin pick spin");
      // The finger leads to the first cards, and two bubbles wait for what those do.
      if (picks[0] == 0) EXPECT_TRUE(player.HasActivated.at(1) && player.HasActivated.at(2));
    }
    return won;
  };
  EXPECT_GE(wins({0, 0, 0, 1}), 15) << "by a Marsh Gas, which has nothing left to lose";
  EXPECT_LE(wins({1, 1, 1, 2}), 4) << "by what goes with nothing";
}

TEST(TutorialWorld, TheSecondRunIsWonWhateverIsPicked) {
  std::set<std::string> relics;
  for (std::int32_t seed = 1; const Picks& picks : EveryWayToPick(5)) {
    Newcomer player(seed++);
    player.SkipToTheSecondRun();
    const std::string story = player.Play(picks);
    EXPECT_THAT(story, testing::StartsWith("pick spin pick spin pick spin skip spin pick spin"));
    EXPECT_THAT(story, testing::EndsWith("won")) << fmt::format("{} with {}", picks, player.Relic());
    relics.insert(player.Relic());
  }
  EXPECT_EQ(relics.size(), 5u) << "each of the parcel's has its turn";
}

TEST(TutorialWorld, OnlyTheRunAfterItBeginsWithItsEpicSymbols) {
  for (const std::uint32_t runs : {2, 4}) EXPECT_EQ(Newcomer(1).BeginsWithAPickAfter(runs), runs == 2);
}

}  // namespace
}  // namespace engine
