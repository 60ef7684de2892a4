// A player's save, made on a bench of the engine for the game to start from. It begins as a newcomer's, whose first run
// waits for its first spin.
//
//   GamePlayer player(Save().WithGems(100).OutOfSpins());
//   GamePlayer player(Save().Then([](Save& save) { save.WaitFor<engine::PreRelicPickInputState>(); }));
#pragma once

#include "tests/support/lobby_bench.h"

namespace client {

// Whoever begins at that time has had the day's gift, so that its window doesn't come between.
void TakeTheGiftOf(platform::DateTime day);

class Save : public engine::LobbyBench {
 public:
  explicit Save(engine::HeroType hero = engine::HeroType::StartingHero);

  Save& WithGems(std::int64_t amount) {
    return Then([=](Save& save) { save.AddGems(amount); });
  }
  Save& WithCoins(std::int64_t amount) {
    return Then([=](Save& save) { save.AddCoins(amount); });
  }
  // At least, counted from 0, by stages that other heroes have cleared.
  Save& AtLevel(std::int32_t level);
  // The same, with the level-ups still to be celebrated.
  Save& JustRisenTo(std::int32_t level);
  // Of a player who began so many days ago, which is what much opens by.
  Save& Since(int days);
  Save& OwningEveryRelic();
  // Of this hero, in a new run.
  Save& InWorld(std::size_t index);
  Save& InTheLastWorld();
  // By random play, which stops before a spin.
  Save& AfterStages(std::int32_t stages, std::uint32_t seed = 1);
  // The next spin clears the stage.
  Save& WithTheStagePaid();
  // As an encounter makes them, by half.
  Save& WithDearerTollsFrom(std::int32_t stageNumber);
  // The last spin has been made in vain, by who knows what a second chance costs and has had none.
  Save& OutOfSpins();

  // Otherwise they have all been claimed, so that neither their window nor their toasts come between.
  Save& WithQuestsUnderWay();
  // Otherwise the popup of the rewards for coming back never opens by itself.
  Save& GreetedByMilestones() {
    return Then([](Save& save) { save._isGreetedByMilestones = true; });
  }

  template <class Change>
  Save& Then(Change change) {
    change(*this);
    return *this;
  }

  // Into the running application's preferences.
  void Write();

 private:
  void PutTheQuestsToRest();

  bool _hasQuestsUnderWay = false;
  bool _isGreetedByMilestones = false;
};

}  // namespace client
