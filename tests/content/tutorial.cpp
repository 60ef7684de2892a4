// The tutorial's script works only if its world has the right balance: the first run must be lost in its second stage,
// and the second run must win the same stage with its last spin.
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

// All ways to pick one of three symbols, that many times.
std::vector<Picks> EveryWayToPick(int offers) {
  // The single empty way is what the loop starts from. Each offer replaces every way by three
  // longer ones, so 3 offers give 3 · 3 · 3 = 27 ways, from {0, 0, 0} and {0, 0, 1} to {2, 2, 2}.
  std::vector<Picks> ways{{}};
  for (int offer = 0; offer < offers; ++offer) {
    // The exchange takes the old ways out and leaves an empty vector to add to. Otherwise the loop
    // would grow the very vector that it walks through.
    for (const Picks& way : std::exchange(ways, {})) {
      for (const std::int32_t card : {0, 1, 2}) ways.emplace_back(way).push_back(card);
    }
  }
  return ways;
}

class Newcomer : ApiBench {
 public:
  // The seed is set before the login, so that whatever is drawn from then on follows from it.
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

  // Plays a run, and returns what happens, in one word for each event.
  std::string Play(const Picks& picks) {
    (*this)(Api.SetActiveGameToHeroGame({HeroType::StartingHero}));
    (*this)(Api.ProcessPreRelicPickState({}));
    std::string story;
    // Only a real pick moves on in the picks, a skip doesn't. That is why a story with three picks
    // and a skip needs picks of length 3. Once they are used up, the first card is taken.
    for (auto pick = picks.begin(); Game().GameSessionData.StagesCompleted < 2;) {
      const auto offer = Awaited<EntityPickInputState>();
      if (Awaited<PreSpinInputState>()) {
        story += Spin();
      } else if (!offer) {
        // The question mark stands for any state that the script doesn't know. It ends the run and
        // makes the comparison fail, where the loop would otherwise have nothing to do.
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

  // A balance of 60 at a cost of 100 gives 0.6. This is meant for the stage in which the run
  // stopped, so it is asked after Play.
  float PartOfTheTollPaid() {
    const auto stage = StageDataDTO::Create(Get<GameMetadataController>(), Context());
    return static_cast<float>(stage.Balance) / static_cast<float>(stage.StageCost);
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

TEST(TutorialWorld, TheFirstRunIsLostByFarWhateverIsPicked) {
  // Each way of picking gets a new player with a seed of its own, so the result must hold for 27
  // different courses of luck, too.
  for (std::int32_t seed = 1; const Picks& picks : EveryWayToPick(3)) {
    Newcomer player(seed++);
    EXPECT_EQ(player.Play(picks), "spin pick spin pick spin skip spin pick spin lost");
    EXPECT_LT(player.PartOfTheTollPaid(), 0.7f);
    // The indices count from 0, so these are the second and the third spin.
    EXPECT_TRUE(player.HasActivated.at(1) && player.HasActivated.at(2))
        << "Two bubbles wait for that: " << fmt::format("{}", picks);
  }
}

TEST(TutorialWorld, TheSecondRunIsWonWhateverIsPicked) {
  std::set<std::string> relics;
  for (std::int32_t seed = 1; const Picks& picks : EveryWayToPick(4)) {
    Newcomer player(seed++);
    // This must come before Play, which would otherwise play the first run.
    player.SkipToTheSecondRun();
    EXPECT_EQ(player.Play(picks), "pick spin pick spin pick spin skip spin pick spin won")
        << fmt::format("{} with {}", picks, player.Relic());
    relics.insert(player.Relic());
  }
  EXPECT_EQ(relics.size(), 3u) << "each of the parcel's has its turn";
}

TEST(TutorialWorld, OnlyTheRunAfterItBeginsWithItsEpicSymbols) {
  // Both players have the same seed and differ only in the number of runs behind them: 2 must lead
  // to a pick, 4 must not.
  for (const std::uint32_t runs : {2, 4}) EXPECT_EQ(Newcomer(1).BeginsWithAPickAfter(runs), runs == 2);
}

}  // namespace
}  // namespace engine
