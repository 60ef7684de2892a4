// A robot that plays the real game with the real engine and simulated services. The constructor returns when the run is
// on the screen.
//
//   GamePlayer player(Save().WithGems(100).OutOfSpins());
//   player.Tap("Continue");
//   EXPECT_EQ(player.Get<PlayerDataController>().HardCurrency().Visual().Value(), 70);
#pragma once

#include "app/sandboxed/sandboxed_game.h"
#include "platform/scene/scenes.h"
#include "robot/autoplay.h"
#include "tests/support/player.h"

namespace client {

class Save;

// The game's first start uses this save. Later starts go on with what the game has stored.
platform::Game StartingFrom(Save& save, app::Tutorial tutorial = app::Tutorial::LeftOut);

class GamePlayer : public robot::Player {
 public:
  explicit GamePlayer(robot::Options options = {});
  // All other constructors leave the tutorial out.
  struct WithTutorial {};
  explicit GamePlayer(WithTutorial, robot::Options options = {});
  explicit GamePlayer(platform::Game game, robot::Options options = {});
  explicit GamePlayer(Save& save, robot::Options options = {});
  explicit GamePlayer(Save&& save, robot::Options options = {}) : GamePlayer(save, std::move(options)) {}
  GamePlayer(WithTutorial, Save& save, robot::Options options = {});

  // Makes this many spins and whatever comes between them, up to the board that waits for the next spin.
  void Play(int spins) { robot::Autoplay(*this).Spins(spins); }
  // Opens the messages and popups that wait for the entrance of a run.
  void BeGreeted();
  // Gives the player the stage's toll except for the missing coins, so that the next spin clears the stage.
  void PayTheStage(std::int64_t missing = 1);
  // Closes the game and starts it again, on what it has stored.
  void Restart();

  // Returns a service of the run, or of the application if there is no run.
  template <class T>
  T& Get() const {
    return Services().Get<T>();
  }

 private:
  static platform::Scope& Services();
  void UntilTheRunIsShown();
};

// Creates an empty folder, and deletes it at the end.
struct TemporaryHome {
  TemporaryHome();
  ~TemporaryHome();
  const std::string Path;
};

}  // namespace client
