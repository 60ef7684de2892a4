// A player who taps quickly to speed up the spin, and doesn't notice that something has covered the button.
#pragma once

#include "robot/sight.h"
#include "sandbox/services/simulated_adverts.h"
#include "tests/client/support/game_player.h"

namespace client {

// Taps everywhere in the spin button's place. Fails if that opens an advert.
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
