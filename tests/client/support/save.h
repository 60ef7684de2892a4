// A save for the game to start from. It is made with the engine alone. At first it is a newcomer's, whose first run
// waits for its first spin.
//
//   GamePlayer player(Save().WithGems(100).OutOfSpins());
//   GamePlayer player(Save().Then([](Save& save) { save.WaitFor<engine::PreRelicPickInputState>(); }));
#pragma once

#include "tests/support/lobby_bench.h"

namespace client {

// Marks the gift of this day as taken, because its window would open at the start otherwise.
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
  // Raises the player to this level or above. Levels are counted from 0. The necessary stages are cleared by other
  // heroes.
  Save& AtLevel(std::int32_t level);
  // Does the same, but the game has yet to show the level-ups.
  Save& JustRisenTo(std::int32_t level);
  // Sets the player's first day to this many days ago. Many features unlock only after some days.
  Save& Since(int days);
  Save& OwningEveryRelic();
  // Starts a new run of the same hero in this world.
  Save& InWorld(std::size_t index);
  Save& InTheLastWorld();
  // Plays at random until this many stages are cleared and the run waits for a spin.
  Save& AfterStages(std::int32_t stages, std::uint32_t seed = 1);
  // Gives the player so many coins that the next spin clears the stage.
  Save& WithTheStagePaid();
  // Raises the tolls by half from this stage on, as a question mark may do.
  Save& WithDearerTollsFrom(std::int32_t stageNumber);
  // Makes the last spin without paying the toll. The player began two weeks ago, and has had no second chance in this
  // run.
  Save& OutOfSpins();

  // Leaves the quests open. Otherwise they are all claimed, so that neither their window nor their toasts appear.
  Save& WithQuestsUnderWay();
  // Lets the popup with the rewards for coming back open by itself. Otherwise it never does.
  Save& GreetedByMilestones() {
    return Then([](Save& save) { save._isGreetedByMilestones = true; });
  }

  template <class Change>
  Save& Then(Change change) {
    change(*this);
    return *this;
  }

  // Writes the save into the running application's preferences.
  void Write();

 private:
  void PutTheQuestsToRest();

  bool _hasQuestsUnderWay = false;
  bool _isGreetedByMilestones = false;
};

}  // namespace client
