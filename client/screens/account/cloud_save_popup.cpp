#include "client/screens/account/cloud_save_popup.h"

#include "client/contracts/meta_engine_bridge.h"
#include "client/contracts/run/game_controller.h"
#include "client/events/event_bus.h"
#include "client/events/game_events.h"
#include "client/integration/mirrors/answers.h"
#include "client/integration/mirrors/notifications.h"
#include "client/integration/mirrors/player_data.h"
#include "client/state/store/deliveries.h"
#include "client/ui/descriptions/description_parser.h"
#include "engine/dto/responses/account_responses.h"
#include "engine/model/notifications/account.h"
#include "platform/scene/scenes.h"

namespace client {

using SaveOffer = platform::Ref<const engine::RemoteSaveSyncRequiredNotification>;

platform::Task<> CloudSavePopup::Converse(SaveOffer notification) {
  co_await NextChoice();
  // Closes the run on the screen, because it belongs to the old save, and removes that save's notifications.
  EventBus::Raise(GameSceneUnLoaded{});
  _needs->Notifications.Clear();
  const auto response = co_await _needs->MetaBridge.TrySyncPlayerSaveData(notification);
  ApplyPlayer(*response, _needs->PlayerData);
  co_await _needs->Descriptions.RefreshUnlocked();
  using namespace SceneConsts;
  co_await _needs->Scenes.HardResetAll(
      {Preloader, Common, Tutorial, Game, TopBar, NavigationBar, LoadingScreen, Toasts, "CloudSavePopUp"});
}

void CloudSavePopupOpener::ShowCloudSavePopup(SaveOffer notification) {
  if (!_offer.IsCompleted()) return;
  _offer = Offer(std::move(notification));
  _offer.Forget();
}

platform::Task<> CloudSavePopupOpener::Offer(SaveOffer notification) {
  co_await ShowChoicePopup<CloudSavePopup>(_needs.Scenes, "CloudSavePopUp", notification);
  // If the save comes from another device, it has no run here, because runs aren't part of a save.
  const bool hasRun = static_cast<bool>(_needs.PlayerData.ActiveGame().Value());
  if (const auto run = platform::TheScenes().Find(SceneConsts::Game))
    co_await run->Get<IGameController>().StartNewGame({.ToHandleGameOver = hasRun});
  co_await _needs.Deliveries.DeliverWhatIsOwed();
}

}  // namespace client
