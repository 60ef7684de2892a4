#include "client/screens/bars/voyage_top_bar.h"

#include "client/integration/mirrors/game_data.h"
#include "client/run/panels/voyage.h"
#include "client/state/bars/top_bar_requests.h"
#include "client/ui/scenes/scenes_controller.h"

namespace client {

void VoyageTopBar::Initialize() {
  // These have top bars of their own.
  if (_gameData.IsInTournament() || _gameData.IsInTutorial().Value()) return;
  _voyage.IsUnderWay()
      .Subscribe([this](bool isUnderWay) { _quiet = isUnderWay ? _topBar.ShowSettingsOnly() : platform::Hold(); })
      .AddTo(_subscriptions);
  _scenes.OpenedScenesIndex()
      .ObserveAnyChange()
      .Subscribe([this, wasOpen = false]() mutable {
        const bool isOpen = _scenes.OpenedScenesIndex().Contains("StageEndMap");
        if (std::exchange(wasOpen, isOpen) != isOpen) _onTheMap = isOpen ? ShowEverything() : platform::Hold();
      })
      .AddTo(_subscriptions);
}

void VoyageTopBar::Dispose() {
  _subscriptions.Dispose();
  _onTheMap.Dispose();
  _quiet.Dispose();
}

platform::Hold VoyageTopBar::ShowEverything() const {
  return _topBar.ShowPlayerLevelWithProgressBar(TopBarRequestsQueueController::DefaultTopBarItemsToShow,
                                                SettingsIcon::Shown, /*isInTutorial=*/false);
}

}  // namespace client
