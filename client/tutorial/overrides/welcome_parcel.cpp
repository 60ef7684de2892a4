#include "client/tutorial/overrides/welcome_parcel.h"

#include "client/analytics/events/data_movement.h"
#include "client/contracts/screens/chests.h"
#include "client/integration/mirrors/game_data.h"
#include "client/integration/mirrors/player_data.h"
#include "client/state/store/deliveries.h"
#include "client/state/store/orders.h"
#include "client/state/tutorial/tutorial_global_data.h"
#include "client/state/tutorial/tutorial_global_events.h"
#include "client/utils/async/pause.h"
#include "engine/dto/premium_shop_dto.h"
#include "engine/dto/progress_dto.h"

namespace client {

using namespace platform;

Task<> WelcomeParcel::Give() {
  // A game that is closed over the open chest comes here again.
  const auto opened = _playerData.Progress().Value()->StatisticsTracker.GetTotalAmountOfChestOpened();
  if (opened >= _playerData.RunNumber()) co_return;

  _events.OnRunFinishedContinueInputClicked();
  const Guid chest = _tutorial.TutorialFailRunChestId.value();
  const Goods goods{
      .Chests = {{chest, 1}},
      .SourceType = static_cast<std::int32_t>(AnalyticPlayerDataMovementSourceType::FailedFirstRunInTutorial),
      .SourceName = "TutorialFailedRun"};
  co_await UnlessClosed(_gifts.Give(Make<Order>(Grant("consolation for " + _gameData.RunName()), goods)));
  co_await UnlessClosed(ShowGatchaScene(_scenes, chest, /*onlyIfHasFree=*/true, /*isHeroUnlockedGiftChest=*/true));
}

Task<> WelcomeParcel::GiveToWinner() {
  if (_playerData.RunNumber() == 1) co_await Give();
}

}  // namespace client
