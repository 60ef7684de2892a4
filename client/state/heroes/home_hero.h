#pragma once

#include "client/utils/data/json_pref_fields.h"
#include "engine/model/enumerations/run_types.h"

namespace client {

// The hero whose normal run is open or was chosen last. It stays the same during a tournament, which may be played with
// another hero. It is stored before anything else changes, so that the next start opens the right run, even if the game
// is killed at any moment.
inline StructPlayerPrefField<engine::HeroType> HomeHero(
    engine::HeroType ifNeverNoted = engine::HeroType::StartingHero) {
  return StructPlayerPrefField<engine::HeroType>(OfPlayer("HeroLeftForTheRegatta"), [=] { return ifNeverNoted; });
}

}  // namespace client
