// The robot on the real game, with the real engine and the stand-ins behind it:
//
//   GamePlayer player;
//   player.Tap("spin");
//   EXPECT_EQ(player.Get<IGameData>().RemainingSpins().Value(), 4);
#pragma once

#include "platform/scene/scenes.h"
#include "tests/support/player.h"

namespace client {

class GamePlayer : public robot::Player {
 public:
  explicit GamePlayer(robot::Options options = {});

  // A service of the run, or of the application.
  template <class T>
  T& Get() const {
    return Services().Get<T>();
  }

 private:
  static platform::Scope& Services();
};

}  // namespace client
