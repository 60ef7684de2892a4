#pragma once

#include "client/utils/data/json_pref_fields.h"
#include "engine/model/enumerations/run_types.h"

namespace client {

// Whose own run the player is in, has just chosen, or has left for the Regatta, perhaps to race as another hero. Noted
// before anything else changes, so that a start finds the way back wherever the game was killed.
inline StructPlayerPrefField<engine::HeroType> HomeHero(
    engine::HeroType ifNeverNoted = engine::HeroType::StartingHero) {
  return StructPlayerPrefField<engine::HeroType>(OfPlayer("HeroLeftForTheRegatta"), [=] { return ifNeverNoted; });
}

}  // namespace client
