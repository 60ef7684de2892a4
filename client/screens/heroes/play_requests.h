// Does everything between a tap on a play button and its run: creating a profile, joining a tournament, ending the old
// run. Only one request can be under way. Belongs to the run's scope, because it closes the heroes' tab.
#pragma once

#include "client/screens/heroes/play_button.h"
#include "client/ui/scenes/navigation_tab.h"

namespace client {

class IGameController;
class IToastProvider;
class RunEnd;
class RunEndedModelFactory;
class ScenesController;

class HeroPlayRequests {
 public:
  struct Needs {
    ScenesController& Scenes;
    IGameController& Runs;
    TournamentContext& Tournament;
    const PlayerProfileContext& Profile;
    RunEnd& End;
    const RunEndedModelFactory& EndModels;
    IToastProvider& Toasts;
    NavigationTabs Tabs;
  };
  explicit HeroPlayRequests(const Needs& needs) : _needs(needs) {}

  platform::Task<> OnPlayHeroRequested(PlayButtonModel playMode);

 private:
  platform::Task<bool> IsReadyForTournament(PlayButtonModel playMode);

  const Needs _needs;
  bool _isBusy = false;
};

}  // namespace client
