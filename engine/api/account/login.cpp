// Handles the login: creates the player on the very first start, converts older saves, and informs the services.
#include "engine/api/command_utils.h"
#include "engine/config/game_config.h"
#include "engine/config/game_metadata_controller.h"
#include "engine/config/progress/player_levels.h"
#include "engine/contracts/signals.h"
#include "engine/dto/game_dto.h"
#include "engine/foundations/past.h"
#include "engine/foundations/signals.h"
#include "engine/foundations/time_utils.h"
#include "engine/logic/run/game_dto_factory.h"
#include "engine/logic/run/game_state_controller.h"
#include "engine/meta/notification_service.h"
#include "engine/meta/online/remote_authentication.h"
#include "engine/meta/online/sync_agent.h"
#include "engine/meta/player_factory.h"
#include "engine/meta/save/adopt_save.h"
#include "engine/meta/save/player_migration.h"
#include "engine/meta/save/save_sync_service.h"
#include "engine/model/context/context_providers.h"
#include "engine/model/data_access/game_data_access.h"
#include "engine/model/player/player.h"
#include "engine/model/run/game.h"

namespace engine {

using platform::Ref;

namespace {

// The player is stored before the signal is sent, so handlers that ask the data access find it.
// The context gets no run.
void CreatePlayer(IGameContainer& container) {
  const Ref<Player> player = container.GetInstance<PlayerFactory>().Create();
  container.GetInstance<IGameDataAccess>().SetPlayerState(player);
  container.GetInstance<GameSignalController>().SendSignal(
      NewPlayerLoggedInSignal{container.GetInstance<ContextProvider>().GetContext(player, nullptr)});
}

PlayerLevelUpRewardsDTO ListLevelUpRewards(const IGameContext& context) {
  PlayerLevelUpRewardsDTO levels;
  const auto& content = context.Container().GetInstance<GameMetadataController>();
  for (const auto& reward : content.GameConfig().PlayerLevels->Rewards) {
    levels.Rewards.push_back(reward->CreateConcreteRewards(context));
  }
  return levels;
}

// Returns the device's player with the save converted to today's version, or the server's player if that one replaces
// it.
platform::Task<Ref<Player>> FindPlayer(IGameContainer& container, LoginRequest request, Ref<LoginResponse> response) {
  if (!container.GetInstance<IGameDataAccess>().GetPlayerState()) CreatePlayer(container);
  // This also runs for a player that was created just now. A null result ends the login before the
  // server is asked.
  const Ref<Player> player =
      container.GetInstance<PlayerMigrationController>().TryMigratePlayerData(response->Notifications());
  if (!player) throw platform::Exception("Failed to migrate player data.");
  const Ref<Player> synced = co_await container.GetInstance<RemoteAuthenticationService>().TryLogin(
      {request.DeviceId, request.PlatformId, request.FacebookId}, player);
  // If the server gives no player or the same one, the device's save stays. Otherwise the adoption
  // is awaited, so the caller goes on only when it is complete.
  if (!synced || synced == player) co_return player;
  co_await AdoptSave(container, synced);
  co_return synced;
}

// Being a coroutine, it takes the request by value to keep it across the waits, while the
// container must outlive the login. The order matters: first settle which player counts, then
// repair it, send the signal, repair and store the runs, and fill in the rest of the response.
Reply<LoginResponse> LogIn(IGameContainer& container, LoginRequest request) {
  container.GetInstance<ClientServerSyncAgent>().StartService();
  // Opened without a player. The player may be replaced by the one from the server, and a reward from the server would
  // then be lost.
  container.GetInstance<NotificationService>().StartNotificationScope(nullptr);
  const auto response = platform::Make<LoginResponse>();
  const Ref<Player> player = co_await FindPlayer(container, std::move(request), response);

  const ITimeUtils& time = container.GetInstance<ITimeUtils>();
  const platform::DateTime now = time.GetCurrentUtcDateTime();
  const platform::DateTime startOfFuture = time.StartOfFuture().value_or(now);
  EndFutureOfPast(*player, startOfFuture);
  // CreationTime is compared in whole seconds, so the limit is converted first. With a limit of
  // 1500, a CreationTime of 2000 becomes 1500, and 1000 stays.
  const auto secondsSince1970 =
      (startOfFuture - platform::DateTime::UnixEpoch()).Ticks() / platform::TimeSpan::TicksPerSecond;
  // Otherwise lockers that count days would stay closed.
  player->CreationTime = std::min(player->CreationTime, secondsSince1970);
  auto& repairs = container.GetInstance<SaveSyncService>();
  // Must come before the context is created, so that the context isn't built around a run that is
  // deleted here.
  repairs.DeleteRunsOfUnknownWorlds(*player);
  const GameContext context = container.GetInstance<GameContextProvider>().GetGameContext(player, *response);
  response->LevelUpRewardsDto = ListLevelUpRewards(context);
  // Restoring comes first, so the validation sees the restored references.
  repairs.TryRestoreInvalidMetadataReferences(*player);
  repairs.ValidateMetadataReferencesInPlayerData(*player);
  // Both times are set before the signal, so its handlers can read them. Beginning is only set
  // while it is empty and keeps its value in later logins.
  player->StartOfSessionUtc = now;
  if (!player->ServedGrants.Beginning) player->ServedGrants.Beginning = now;
  container.GetInstance<GameSignalController>().SendSignal(PlayerLoggedInSignal{context});
  auto& store = container.GetInstance<IGameDataAccess>();
  for (const Ref<Game>& run : store.GetAllGames()) {
    EndFutureOfPast(*run, startOfFuture);
    repairs.ValidateMetadataReferencesInGameData(*run);
    repairs.RepairRules(*run);
    // Only the run in the context moves on, after its repairs and before it is stored. Without a
    // current run, none matches.
    if (run == context.Game()) container.GetInstance<GameStateController>().MoveOn(context);
    store.SetGameState(run);
  }

  // Filled in after the loop, so the response shows the state after the run has moved on.
  response->Resources = GameResourcesDTO::Map(player->Resources);
  response->Game = co_await container.GetInstance<GameDtoFactory>().Create(context);
  if (context.Game()) response->InputState = context.Game()->InputQueue.CurrentState();
  response->TournamentLockers = container.GetInstance<GameMetadataController>().TournamentConfig().ContentLocker;
  // Stored last, so that the changes made to the player above are included. If an earlier step
  // throws, this isn't reached.
  store.SetPlayerState(player);
  co_return response;
}

}  // namespace

Reply<LoginResponse> GameApi::Login(LoginRequest request) {
  return ExecuteAndThenInvokeCommandReceivedSignal(_gameContainer, LogIn(_gameContainer, std::move(request)));
}

}  // namespace engine
