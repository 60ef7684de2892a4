#include "client/screens/bars/voyage_bars.h"

#include "client/integration/mirrors/game_data.h"
#include "client/run/panels/voyage.h"
#include "client/state/bars/nav_bar_context.h"
#include "client/state/bars/return_back.h"
#include "client/state/bars/top_bar_requests.h"
#include "client/ui/ordering/canvas_order.h"
#include "client/ui/scenes/scenes_controller.h"

namespace client {

namespace {
constexpr PageHeight HeightOfRewards(static_cast<int>(CanvasSortingOrderType::GamePopup3));
}

void VoyageBars::Initialize() {
  if (_gameData.IsInTutorial().Value()) {
    _quiet = _topBar.HideAll(BeneathAllPages);  // it loads in the middle of the last spin
    _withoutTabs = _navigationBar.Request(ReturnBackButtonModel::CreateHideNavBar("VoyageBars", BeneathAllPages));
    return;
  }
  // Whoever has looked ashore, and spins on, has done with it.
  _gameData.TotalSpinAmountInGame()
      .Subscribe([this](std::int64_t) { _minimizer.IsFolded.Set(_minimizer.IsMinimizeNavbarModeEnabled().Value()); })
      .AddTo(_subscriptions);
  const bool hasOwnTopBar = _gameData.IsInTournament();
  if (!hasOwnTopBar) _quiet = _topBar.ShowSettingsOnly(BeneathAllPages);
  _minimizer.IsLeftOpen.Set(false);
  MergeWithoutReturnValue(_voyage.IsUnderWay(), _scenes.OpenedScenesIndex().ObserveAnyChange(), _minimizer.IsLeftOpen)
      .Subscribe([=, this, shown = TopBarItems()]() mutable {
        const auto& open = _scenes.OpenedScenesIndex();
        TopBarItems items;
        if (open.Contains("StageEndMap")) items = {TopBarItemType::PlayerLevel};
        if (open.Contains(SceneConsts::EndRunScreen)) items = TopBarRequestsQueueController::DefaultTopBarItemsToShow;
        _foldable = items.empty() ? _minimizer.OfferFolding() : platform::Hold();
        const bool folds = _voyage.IsUnderWay().Value() && items.empty() && !_minimizer.IsLeftOpen.Value();
        _folded = folds ? _minimizer.MinimizeNavbar() : platform::Hold();
        if (hasOwnTopBar || std::exchange(shown, items) == items) return;
        _whereRewardsCome =
            items.empty() ? platform::Hold()
                          : _topBar.ShowPlayerLevelWithProgressBar(HeightOfRewards, items, SettingsIcon::Shown, false);
      })
      .AddTo(_subscriptions);
}

void VoyageBars::Dispose() {
  _subscriptions.Dispose();
  _whereRewardsCome.Dispose();
  _quiet.Dispose();
  _withoutTabs.Dispose();
  _foldable.Dispose();
  _folded.Dispose();
}

}  // namespace client
