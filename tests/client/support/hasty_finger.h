// A player who taps on to hurry the spin, and doesn't see in time what has covered its button.
#pragma once

#include "robot/sight.h"
#include "sandbox/services/simulated_adverts.h"
#include "tests/client/support/game_player.h"

namespace client {

// Fails if that has opened an advert.
inline void TapWhereSpinWas(GamePlayer& player) {
  auto& adverts = player.Get<sandbox::SimulatedAdverts>().Script;
  adverts = {sandbox::SimulatedAdverts::Outcome::Watch};
  const platform::Rect spin = robot::FindShown(*platform::TheScenes().Find("Game"), "spin")->WorldRect();
  for (const float across : {0.02f, 0.25f, 0.5f, 0.75f, 0.98f}) {
    for (const float up : {0.1f, 0.5f, 0.85f}) player.Tap(spin.At({across, up}));
  }
  player.Wait(2);
  EXPECT_EQ(adverts.size(), 1u) << "an advert was opened";
}

}  // namespace client
