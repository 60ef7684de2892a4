// The robot on the real game, with the real engine and the stand-ins behind it. It begins when the run is on the
// screen.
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

// Only the first start is from that save.
platform::Game StartingFrom(Save& save, app::Tutorial tutorial = app::Tutorial::LeftOut);

class GamePlayer : public robot::Player {
 public:
  explicit GamePlayer(robot::Options options = {});
  // The others leave the tutorial out.
  struct WithTutorial {};
  explicit GamePlayer(WithTutorial, robot::Options options = {});
  explicit GamePlayer(platform::Game game, robot::Options options = {});
  explicit GamePlayer(Save& save, robot::Options options = {});
  explicit GamePlayer(Save&& save, robot::Options options = {}) : GamePlayer(save, std::move(options)) {}
  GamePlayer(WithTutorial, Save& save, robot::Options options = {});

  // So many spins with whatever lies between, up to the board that waits for the next.
  void Play(int spins) { robot::Autoplay(*this).Spins(spins); }
  // What waits for a run's entrance comes now, once it has loaded.
  void BeGreeted();
  // All but so many coins, so that the next spin clears it.
  void PayTheStage(std::int64_t missing = 1);
  // Closes the game and starts it again, on what it has stored.
  void Restart();

  // A service of the run, or of the application.
  template <class T>
  T& Get() const {
    return Services().Get<T>();
  }

 private:
  static platform::Scope& Services();
  void UntilTheRunIsShown();
};

// An empty folder for as long as this lives.
struct TemporaryHome {
  TemporaryHome();
  ~TemporaryHome();
  const std::string Path;
};

}  // namespace client
