#pragma once

#include "engine/model/enumerations/run_types.h"
#include "platform/async/task.h"

namespace client {

class ScenesController;

// Tells that a hero may now enter tournaments. True if the player wants to play one at once.
platform::Task<bool> ShowHeroUnlockedTournament(ScenesController& scenes, engine::HeroType hero);

// Each ends when it has closed. With `refresh` the server is asked for the standings first, else only if there are
// none.
platform::Task<> ShowRegistrationPopup(ScenesController& scenes, bool showWelcomeToTournamentTitle);
platform::Task<> ShowTournamentLeaderboard(ScenesController& scenes, engine::HeroType hero, bool refresh);

}  // namespace client
