#pragma once

#include "client/utils/data/json_pref_fields.h"
#include "engine/model/enumerations/run_types.h"

namespace client {

// Whose own run the player has left for the Regatta, perhaps to race with another hero.
inline StructPlayerPrefField<engine::HeroType> HeroWhoWaits() {
  return StructPlayerPrefField<engine::HeroType>(OfPlayer("HeroLeftForTheRegatta"));
}

}  // namespace client
