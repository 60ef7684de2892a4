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
  HeroPlayRequests(ScenesController& scenes, IGameController& gameController, TournamentContext& tournamentContext,
                   const PlayerProfileContext& playerProfileContext, RunEnd& runEnd,
                   const RunEndedModelFactory& runEndedModels, IToastProvider& toastProvider, NavigationTabs tabs)
      : _scenes(scenes),
        _gameController(gameController),
        _tournamentContext(tournamentContext),
        _playerProfileContext(playerProfileContext),
        _runEnd(runEnd),
        _runEndedModels(runEndedModels),
        _toastProvider(toastProvider),
        _tabs(tabs) {}

  platform::Task<> OnPlayHeroRequested(PlayButtonModel playMode);

 private:
  platform::Task<bool> IsReadyForTournament(PlayButtonModel playMode);

  ScenesController& _scenes;
  IGameController& _gameController;
  TournamentContext& _tournamentContext;
  const PlayerProfileContext& _playerProfileContext;
  RunEnd& _runEnd;
  const RunEndedModelFactory& _runEndedModels;
  IToastProvider& _toastProvider;
  NavigationTabs _tabs;
  bool _isBusy = false;
};

}  // namespace client
