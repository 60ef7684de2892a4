// Takes the player from a play button into its run, by way of whatever must come first: a profile, a tournament's
// bracket, the end of the run that they give up. One at a time. A service of the run, since it closes the hero centre
// on its way.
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
