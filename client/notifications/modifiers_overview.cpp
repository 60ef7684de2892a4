#include "client/notifications/modifiers_overview.h"

#include "client/contracts/screens/stage_modifiers.h"

namespace client {

platform::Task<> ModifiersOverviewStep::TryShow(PopupMoment moment) {
  if (!moment.DidStartFromAppLaunch && !moment.IsTournamentRestart) co_await ShowModifiersContentPopup(_needs.Scenes);
}

}  // namespace client
