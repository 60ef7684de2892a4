/*
 * Connects the online part of the engine to the rest: one function registers the data types, the
 * other the services in the container. The services build on each other, from the web client
 * through the clients for the servers to the services that use them. The constructors take these
 * dependencies as references.
 */
#include "engine/meta/online/module.h"

#include "engine/config/game_metadata_controller.h"
#include "engine/contracts/notifications.h"
#include "engine/foundations/time_utils.h"
#include "engine/meta/online/client_message_queue.h"
#include "engine/meta/online/cloud_save.h"
#include "engine/meta/online/connectivity.h"
#include "engine/meta/online/identity_client.h"
#include "engine/meta/online/loot_goblin_config_provider.h"
#include "engine/meta/online/player_profile.h"
#include "engine/meta/online/profile_client.h"
#include "engine/meta/online/remote_authentication.h"
#include "engine/meta/online/rest_client.h"
#include "engine/meta/online/settings.h"
#include "engine/meta/online/sync_agent.h"
#include "engine/meta/online/tournaments/life_cycle.h"
#include "engine/meta/online/tournaments/score.h"
#include "engine/meta/online/tournaments/tournament_client.h"
#include "engine/meta/save/player_migration.h"
#include "engine/model/context/context_providers.h"
#include "engine/model/data_access/game_data_access.h"
#include "platform/async/main_loop.h"
#include "platform/web/curl_web_client.h"

namespace engine {

// SyncLocalSaveWithServerRequest, for example, states its full type name and its members in its
// Describe function. The handler for it is registered separately, below.
void RegisterOnlineTypes() {
  platform::RegisterTypes<ClientServerBacklogRequestModel, SyncLocalSaveWithServerRequest, SyncScoreWithServerRequest,
                          TryClaimTournamentRewardsServerRequest, PlayerProfile>();
}

void RegisterOnlineServices(platform::Container& container) {
  // Connections in general
  container.Register<platform::IWebClient, platform::CurlWebClient>();
  // Wraps the web client above for ConnectionChecker and LootGoblinConfigProvider, which take this
  // type and not IWebClient.
  container.Register<HttpClientProvider>();
  container.Register<ConnectivitySettings>();
  container.Register<PingService>();
  container.Register<ConnectionChecker>();
  // The game's servers
  container.Register<ApiClientSettings>();
  container.Register<RestClient>();
  // Takes the RestClient, so its calls go to the game's servers and not through
  // HttpClientProvider.
  container.Register<IdentityApiClient>();
  container.Register<PlayerProfileApiClient>();
  container.Register<TournamentApiClient>();
  // Services that use them
  container.Register<ClientServerSyncAgent>();
  container.Register<RemoteAuthenticationService>();
  container.Register<TournamentLifeCycleService>();
  container.Append<IAsyncCollectHandler<CollectEnrichmentDtosRequest>, TournamentGameDtoEnrichmentService>();
  container.Register<IPlayerProfilePictureProvider, EmptyPlayerProfilePictureProvider>();
  // Registered as a class and, below, as an interface. The cache is a member, so GetConfig through
  // the interface finds only what the same object has downloaded.
  container.Register<LootGoblinConfigProvider>();
  container.Register<ILootGoblinConfigProvider, LootGoblinConfigProvider>();
  // These carry out the queued requests. QueueUpload, for example, gives the sync agent a
  // SyncLocalSaveWithServerRequest, and SyncLocalSaveWithServerHandler does the upload.
  RegisterMediator<SyncLocalSaveWithServerHandler, SyncScoreWithServerHandler, TryClaimTournamentFromServerHandler>(
      container);
}

}  // namespace engine
