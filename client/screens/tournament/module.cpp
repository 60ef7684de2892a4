/*
 * Connects the tournament screens at three points: their component types, a navigation tab in the
 * global scope, and an entry in the scope of a run. The tab is appended as an INavigationTab, so
 * code that goes through the tabs needs to know only that interface.
 */
#include "client/utils/module.h"

#include "client/contracts/run/game_controller.h"
#include "client/infra/time/client_time_provider.h"
#include "client/integration/mirrors/game_data.h"
#include "client/screens/tournament/registration_popup.h"
#include "client/screens/tournament/tournament_center.h"
#include "client/screens/tournament/tournament_entry.h"
#include "client/screens/tournament/tournament_popups.h"
#include "client/state/tournament/tournament_context.h"
#include "client/ui/leaderboard/leaderboard.h"
#include "client/ui/leaderboard/profile_viewers.h"
#include "platform/scene/component_type.h"

namespace client {

// The steps must keep the order in which Module declares its fields, as C++ demands of designated
// initialisers.
extern const Module ScreensTournamentModule = {
    .RegisterTypes{[] {
      platform::RegisterComponents<
          TournamentCenterPageSceneController, TournamentCenterPage, TournamentLeaderboardButton, ShowWhenInTournament,
          TournamentLeaderBoard, TournamentPlayerRow, PlayerProfilePictureViewer, PlayerProfilePictureAndNameViewer>();
      platform::RegisterComponents<NoticePopup, RegistrationPopup, TournamentRestartPopup, HeroUnlockedTournamentPopup,
                                   HeroChoiceInstaller, LockedHeroNotice>();
    }},
    .InstallGlobal{[](platform::Scope& global) { global.Append<INavigationTab, TournamentCenterTab>(); }},
    .InstallRun{[](platform::Scope& run) { run.Register<TournamentEntry>(); }},
};

}  // namespace client
