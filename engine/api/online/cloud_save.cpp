// The save, its copy on the server, and the social account that leads to both.
#include "engine/meta/online/cloud_save.h"

#include <algorithm>

#include "engine/api/claimable_notifications.h"
#include "engine/config/lockers/entity_unlocks.h"
#include "engine/meta/notification_service.h"
#include "engine/meta/online/loot_goblin_config_provider.h"
#include "engine/meta/online/remote_authentication.h"
#include "engine/meta/online/rest_client.h"
#include "engine/meta/quests/achievements_init_service.h"
#include "engine/meta/save/adopt_save.h"
#include "engine/meta/save/save_sync_service.h"
#include "engine/model/context/context_providers.h"
#include "engine/model/data_access/game_data_access.h"
#include "engine/model/notifications/account.h"
#include "engine/model/player/player.h"
#include "engine/model/run/game.h"

namespace engine {

using platform::Make;
using platform::Ref;

namespace {

// This only queues the save. UploadPlayerSave has it sent once the command is through.
Ref<BaseNonGameResponse> RequestUpload(IGameContainer& container, Player& player, const UploadPlayerSaveRequest&) {
  QueueUpload(player, container.GetInstance<ClientServerSyncAgent>());
  return Make<BaseNonGameResponse>();
}

// The saves are not merged: the one from the server replaces the other completely.
Reply<TrySyncPlayerSaveDataResponse> AdoptRemoteSave(IGameContainer& container,
                                                     HandShakeSyncCloudPlayerSaveDataRequest request) {
  // The repair may give rewards, which cause notifications.
  container.GetInstance<NotificationService>().StartNotificationScope(nullptr);
  // The request is a parameter by value, so it lives on in the coroutine while this waits for the
  // server.
  const Ref<Player> remote = co_await container.GetInstance<RemoteAuthenticationService>().FindNewest(
      request.RemoteSaveSyncRequiredNotification->RemotePlayer);
  // Has to come before the adoption, so that the save is checked before it becomes the player's.
  container.GetInstance<SaveSyncService>().ValidateMetadataReferencesInPlayerData(*remote);
  co_await AdoptSave(container, remote);
  // These three begin with the new player only once AdoptSave has finished; before that, they
  // would run ahead of a save not yet in place.
  container.GetInstance<EntityUnlockedController>().BeginWith(*remote);
  container.GetInstance<AchievementsInitService>().BeginWith(*remote);
  container.GetInstance<LootGoblinConfigProvider>().BeginWith(*remote);
  const auto response = Make<TrySyncPlayerSaveDataResponse>();
  response->DidUseRequestedData = true;
  co_return response;
}

// Answers with a refusal both for a blank id and when the promotion yields no player, so the
// caller can't tell the two apart.
Reply<BaseNonGameResponse> LinkFacebookAccount(IGameContainer& container, Player& player,
                                               const FacebookLoginRequest& request) {
  // This holds for an id of nothing but white space, and for one without letters too, as all_of is
  // true of an empty range. The letters are unsigned because isspace isn't defined for negative
  // values.
  if (std::ranges::all_of(request.FacebookId.value_or(""), [](unsigned char letter) { return std::isspace(letter); })) {
    container.GetInstance<IDebug>().Log("FacebookId is null", DebugMessageType::Error);
    co_return Refusal<BaseNonGameResponse>();
  }
  const Ref<Player> promoted = co_await container.GetInstance<RemoteAuthenticationService>().TryPromote(
      {request.DeviceId, request.PlatformId, request.FacebookId}, Ref<Player>(&player), request.CancellationToken);
  co_return promoted ? Make<BaseNonGameResponse>() : Refusal<BaseNonGameResponse>();
}

// The rewards are given before the response is made, and the response refers to the notification's
// own list of them.
Ref<ClaimFacebookLoginRewardsResponse> FacebookLoginRewardsNotificationHandler(
    IGameContainer& container, Player& player, const FacebookLoginRewardsNotification& notification) {
  const GameContext context = container.GetInstance<GameContextProvider>().GetGameContext(player, nullptr);
  container.GetInstance<IRewardLogicController>().GiveRewardsToPlayer(context, notification.Rewards,
                                                                      /*shouldMultiply=*/true);
  const auto response = Make<ClaimFacebookLoginRewardsResponse>();
  response->Rewards = notification.Rewards;
  return response;
}

}  // namespace

// The body of a destructor runs before the members are destroyed, so the container can still be
// asked for the client here.
GameApi::~GameApi() { _gameContainer.GetInstance<RestClient>().CancelCalls(); }

// The wrapper has to finish first, since RequestUpload queues the save within it and SendNow would
// otherwise come too early. The sending isn't awaited, so the response doesn't tell whether the
// save has reached the server.
Reply<BaseNonGameResponse> GameApi::UploadPlayerSave(UploadPlayerSaveRequest request) {
  const Ref<BaseNonGameResponse> response = co_await NonGameCommandWrapper(_gameContainer, request, RequestUpload);
  _gameContainer.GetInstance<ClientServerSyncAgent>().SendNow();
  co_return response;
}

// The answer is whatever the new login attempt finds; no save is adopted here.
platform::Task<bool> GameApi::WasPlayedElsewhere() {
  return _gameContainer.GetInstance<RemoteAuthenticationService>().TryLoginAgain();
}

// Goes without NonGameCommandWrapper, which hands a player to its handler, whereas this handler
// replaces the player. The request is moved into the coroutine, because this function returns
// before the work is done.
Reply<TrySyncPlayerSaveDataResponse> GameApi::TrySyncPlayerSaveData(HandShakeSyncCloudPlayerSaveDataRequest request) {
  return ExecuteAndThenInvokeCommandReceivedSignal(_gameContainer, AdoptRemoteSave(_gameContainer, std::move(request)));
}

Reply<BaseNonGameResponse> GameApi::LoginWithFacebook(FacebookLoginRequest request) {
  return NonGameCommandWrapper(_gameContainer, std::move(request), LinkFacebookAccount);
}

// The handler is a template argument, and gets the notification itself instead of the request.
Reply<ClaimFacebookLoginRewardsResponse> GameApi::ClaimFacebookLoginRewards(ClaimFacebookLoginRewardsRequest request) {
  return ClaimNotification<FacebookLoginRewardsNotificationHandler>(_gameContainer, request);
}

Reply<BaseNonGameResponse> GameApi::OverrideLootGoblinConfig(OverrideLootGoblinConfigRequest request) {
  return NonGameCommandWrapper(_gameContainer, std::move(request), &LootGoblinConfigProvider::OverrideLootGoblinConfig);
}

}  // namespace engine
