#pragma once

#include "engine/model/enumerations/run_types.h"
#include "platform/async/task.h"

namespace client {

class ScenesController;

// Says that the hero can enter tournaments now. Returns true if the player wants to start one at once.
platform::Task<bool> ShowHeroUnlockedTournament(ScenesController& scenes, engine::HeroType hero);

// Each call ends when its popup has closed. With `refresh` the standings are always requested from the server,
// otherwise only if there are none yet.
platform::Task<> ShowRegistrationPopup(ScenesController& scenes, bool showWelcomeToTournamentTitle);
platform::Task<> ShowTournamentLeaderboard(ScenesController& scenes, engine::HeroType hero, bool refresh);

}  // namespace client
