#include "client/screens/connection/sync_icon.h"

#include "client/contracts/meta_engine_bridge.h"
#include "client/infra/identity/player_identity.h"
#include "client/infra/requests/response_validity.h"
#include "client/integration/mirrors/notifications.h"
#include "client/utils/async/async_task_utils.h"
#include "engine/dto/responses/account_responses.h"
#include "engine/model/notifications/account.h"
#include "platform/scene/component_type.h"
#include "platform/ui/input/button.h"

namespace client {

void InternetSyncContext::Initialize() {
  const auto consume = [this](const platform::Ref<engine::INotification>& notification) {
    const bool isSynced = platform::Is<engine::SyncedWithServerNotification>(*notification);
    if (!isSynced && !platform::Is<engine::OutOfSyncNotification>(*notification)) return;
    _isInternetSynced.Set(isSynced);
    _needs.Notifications.RemoveNotification(notification);
  };
  for (const auto& waiting : std::vector(_needs.Notifications.Notifications().Items())) consume(waiting);
  _disposable = _needs.Notifications.Notifications().ObserveAdd().Subscribe(
      [consume](const auto& added) { consume(added.Value); });
}

void SyncIconController::Describe(platform::Description<SyncIconController>& type) {
  type.Members<&SyncIconController::_outOfSyncButton>();
}

void SyncIconController::Initialize() {
  platform::CombineLatest(std::logical_and(), _needs->Sync.IsInternetSynced(),
                          _needs->Identity.DidGetRealUserFromServer())
      .Subscribe([this](bool isSafe) { _outOfSyncButton->GetNode().SetActive(!isSafe); })
      .AddTo(_compositeDisposable);
  _outOfSyncButton->Clicked.Add([this] { TrySyncEngine().Forget(); }).AddTo(_compositeDisposable);
}

platform::Task<> SyncIconController::TrySyncEngine() {
  if (std::exchange(_isTryingToSync, true)) co_return;
  const platform::Hold trying([this] { _isTryingToSync = false; });
  const auto response = co_await _needs->MetaBridge.RefreshPlayerData();
  if (!IsValidResponse(response->Result, OnRefusal::KeepQuiet)) co_await DelaySeconds(5);
}

}  // namespace client
