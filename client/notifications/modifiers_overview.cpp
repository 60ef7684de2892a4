#include "client/notifications/modifiers_overview.h"

#include "client/contracts/screens/stage_modifiers.h"
#include "client/integration/mirrors/game_data.h"
#include "client/state/heroes/heroes_data.h"

namespace client {

platform::Task<bool> ModifiersOverviewStep::TryShow(PopupMoment moment) {
  const bool hasPlayedHere = _heroesData.GetCurrentHeroVisualModel().LastUnlockedStage().Data().Value().has_value();
  if (moment.DidStartFromAppLaunch || moment.IsTournamentRestart) co_return false;
  if (!moment.IsNewGameStart && hasPlayedHere && !_gameData.IsInTournament()) co_return false;
  co_return co_await ShowModifiersContentPopup(_scenes);
}

}  // namespace client
