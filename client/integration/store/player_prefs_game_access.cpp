#include "client/integration/store/player_prefs_game_access.h"

#include "client/integration/store/player_prefs_keys.h"
#include "client/integration/store/raw_game_data.h"
#include "client/utils/logs/crashlytics_bridge.h"
#include "client/utils/logs/execution_time_logger.h"
#include "engine/config/game_metadata_controller.h"
#include "engine/foundations/debug.h"
#include "engine/meta/online/player_profile.h"
#include "engine/meta/online/sync_agent.h"
#include "engine/meta/online/tournaments/score.h"
#include "engine/meta/save/unplayable_runs.h"
#include "engine/model/notifications/notification.h"
#include "engine/model/player/player.h"
#include "engine/model/run/game.h"
#include "engine/model/tournament/local_cache.h"
#include "platform/core/per_application.h"
#include "platform/device/preferences.h"

namespace client {

using platform::Ref;

namespace {

template <class T>
using StoredQueue = StoredEntry<std::vector<Ref<T>>>;

// Removes elements that couldn't be read. Otherwise they would block the queue for ever.
template <class T>
void LoadQueue(StoredQueue<T>& queue) {
  queue.Change([](auto& elements) { std::erase(elements, nullptr); });
}

template <class T>
void Enqueue(StoredQueue<T>& queue, Ref<T> element) {
  queue.Change([&](auto& elements) { elements.push_back(std::move(element)); });
}

template <class T>
Ref<T> TryPeek(StoredQueue<T>& queue) {
  return queue.Value().empty() ? nullptr : queue.Value().front();
}

template <class T>
Ref<T> TryDequeue(StoredQueue<T>& queue) {
  const Ref<T> front = TryPeek(queue);
  if (front) queue.Change([](auto& elements) { elements.erase(elements.begin()); });
  return front;
}

}  // namespace

PlayerPrefsGameAccess::Records::Records(engine::IDebug& debug)
    : Player(PlayerPrefsKeys::PlayerKey, debug),
      Games(PlayerPrefsKeys::GamesKey, debug),
      PlayerProfile(PlayerPrefsKeys::PlayerProfileKey, debug),
      RemoteIdentity(PlayerPrefsKeys::RemoteIdentityLocalCacheKey, debug, platform::JsonLayout::Wire),
      Tournament(PlayerPrefsKeys::TournamentLocalDataKey, debug),
      TournamentScore(PlayerPrefsKeys::TournamentScoreDataLocalCacheKey, debug),
      ActiveTournamentEndDate(PlayerPrefsKeys::ActiveTournamentEndDateKey, debug),
      ClientServerSyncBackLog(PlayerPrefsKeys::ClientServerSyncBackLogKey, debug),
      NotificationQueue(PlayerPrefsKeys::NotificationQueueKey, debug) {}

PlayerPrefsGameAccess::PlayerPrefsGameAccess(const Needs& needs) : _needs(needs), _stored(std::in_place, needs.Debug) {
  using namespace PlayerPrefsKeys;
  const std::string_view obsolete[] = {ObsoleteGameKey, UnclaimedTournamentsKey, ObsoleteClientServerSyncBackLogKey,
                                       TournamentLocalDataKey};
  auto& preferences = platform::PerApplication<platform::Preferences>();
  for (const std::string_view key : obsolete) preferences.DeleteKey(key);
  if (!_stored->Player.Value() && preferences.HasKey(GamesKey)) ForgetLostPlayer();
  LoadQueue(_stored->ClientServerSyncBackLog);
  LoadQueue(_stored->NotificationQueue);
}

PlayerPrefsGameAccess::~PlayerPrefsGameAccess() = default;

// The next player must not go on with the runs and the client's notes of a player whose record is lost, nor save into
// their account. If the server still knows the lost player, the scores of their races are sent before it gives them
// back.
void PlayerPrefsGameAccess::ForgetLostPlayer() {
  std::vector<BacklogRequest> scores = _stored->ClientServerSyncBackLog.Value();
  std::erase_if(scores, [](const BacklogRequest& entry) {
    return !entry || !entry->Request.As<const engine::SyncScoreWithServerRequest>();
  });
  const engine::TournamentScoreDataLocalCache best = _stored->TournamentScore.Value();
  _stored->Games.Set({});
  platform::PerApplication<platform::Preferences>().ForgetPlayer();
  _stored->Player.KeepDamage();
  _stored->Games.KeepAsDamaged();
  _stored->RemoteIdentity.Change([](auto& device) { device.RemoteIdentity.reset(); });
  _stored->TournamentScore.Set(scores.empty() ? engine::TournamentScoreDataLocalCache() : best);
  _stored->ClientServerSyncBackLog.Set(std::move(scores));
}

void PlayerPrefsGameAccess::KeepSaveAsFound() {
  _stored->Player.KeepAsFound();
  _stored->Games.KeepAsFound();
}

// ---- The player

Ref<engine::Player> PlayerPrefsGameAccess::GetPlayerState() { return _stored->Player.Value(); }

void PlayerPrefsGameAccess::SetPlayerState(Ref<engine::Player> player) {
  if (!player) return CrashlyticsBridge::LogException("[DataAccess] tried to set a null player");
  const auto timing = ExecutionTimeLogger::Create(ExecutionTimeLogType::ClassPlayerPrefFieldForPlayerSetPlayerPrefData);
  _stored->Player.Set(player);
  _lastCachedRawDataPlayerVersion = player->SaveNumber();
}

void PlayerPrefsGameAccess::ForgetPlayer() {
  platform::PerApplication<platform::Preferences>().ForgetPlayer();
  // Keeps copies of records that couldn't be read, because they may belong to the player who is now restored from the
  // cloud.
  _stored->Player.KeepDamage();
  _stored->Games.KeepDamage();
  _stored.emplace(_needs.Debug);
  _runIndexes.reset();
  _lastCachedRawDataPlayerVersion = 0;
}

engine::PlayerSaveRawSnapshot PlayerPrefsGameAccess::GetLastSavedState() {
  return {GetRawData(SavedRecord::Player), _lastCachedRawDataPlayerVersion};
}

Ref<engine::PlayerProfile> PlayerPrefsGameAccess::GetPlayerProfile() { return _stored->PlayerProfile.Value(); }

void PlayerPrefsGameAccess::SetPlayerProfile(Ref<engine::PlayerProfile> playerProfile) {
  _stored->PlayerProfile.Set(std::move(playerProfile));
}

// ---- The player's id on the server

std::optional<platform::Guid> PlayerPrefsGameAccess::GetRemoteIdentity() {
  return _stored->RemoteIdentity.Value().RemoteIdentity;
}

void PlayerPrefsGameAccess::SetRemoteIdentity(const platform::Guid& remoteIdentity) {
  _stored->RemoteIdentity.Change([&](auto& cache) { cache.RemoteIdentity = remoteIdentity; });
}

std::optional<engine::ExternalIdType> PlayerPrefsGameAccess::GetExternalIdTypeUsedToLogin() {
  return _stored->RemoteIdentity.Value().ExternalIdTypeUsed;
}

void PlayerPrefsGameAccess::SetExternalIdTypeUsedToLogin(engine::ExternalIdType externalIdType) {
  _stored->RemoteIdentity.Change([&](auto& cache) { cache.ExternalIdTypeUsed = externalIdType; });
}

std::int32_t PlayerPrefsGameAccess::GetLastSaveNumberSynced() {
  return _stored->RemoteIdentity.Value().LastSaveNumberSynced;
}

void PlayerPrefsGameAccess::SetLastSaveNumberSynced(std::int32_t lastSaveNumberSynced) {
  _stored->RemoteIdentity.Change([&](auto& cache) { cache.LastSaveNumberSynced = lastSaveNumberSynced; });
}

// ---- Runs

engine::MemoryDataAccess& PlayerPrefsGameAccess::Runs() {
  if (_runIndexes) return *_runIndexes;
  _runIndexes.emplace(_needs.TimeUtils, _needs.Metadata);
  for (const Game& game : _stored->Games.Value()) {
    if (!game) continue;
    const std::optional<std::string> reason = engine::FindWhyUnplayable(*game, _needs.Metadata);
    if (!reason) {
      _runIndexes->SetGameState(game);
      continue;
    }
    _stored->Games.KeepAsDamaged();
    _needs.Debug.Log("A stored run was left out: " + *reason, engine::DebugMessageType::Error);
  }
  return *_runIndexes;
}

void PlayerPrefsGameAccess::StoreRuns() { _stored->Games.Set(Runs().GetAllGames()); }

Ref<engine::Game> PlayerPrefsGameAccess::GetCurrentlyActiveGame() {
  const Ref<engine::Player>& player = _stored->Player.Value();
  return player && player->LastActiveGameId ? GetGame(*player->LastActiveGameId) : nullptr;
}

Ref<engine::Game> PlayerPrefsGameAccess::GetGame(const platform::Guid& runId) { return Runs().GetGame(runId); }

Ref<engine::Game> PlayerPrefsGameAccess::GetGame(engine::HeroType heroType, engine::GameModeType gameModeType) {
  return Runs().GetGame(heroType, gameModeType);
}

std::vector<Ref<engine::Game>> PlayerPrefsGameAccess::GetAllGames() { return Runs().GetAllGames(); }

std::vector<Ref<engine::Game>> PlayerPrefsGameAccess::GetAllHeroGames(engine::HeroType heroType) {
  return Runs().GetAllHeroGames(heroType);
}

std::vector<Ref<engine::Game>> PlayerPrefsGameAccess::GetAllGamesOfType(engine::GameModeType gameModeType) {
  return Runs().GetAllGamesOfType(gameModeType);
}

void PlayerPrefsGameAccess::SetGameState(Game game) {
  Runs().SetGameState(std::move(game));
  StoreRuns();
}

void PlayerPrefsGameAccess::DeleteGameState(Game game) {
  Runs().DeleteGameState(std::move(game));
  StoreRuns();
}

void PlayerPrefsGameAccess::ClearAllGames() {
  Runs().ClearAllGames();
  StoreRuns();
}

// ---- Tournaments

Ref<engine::TournamentLocalCache> PlayerPrefsGameAccess::GetTournamentLocalCache() {
  return _stored->Tournament.Value();
}

std::optional<platform::DateTime> PlayerPrefsGameAccess::GetActiveTournamentEndDate() {
  return _stored->ActiveTournamentEndDate.Value().Value;
}

void PlayerPrefsGameAccess::SetActiveTournamentEndDate(platform::DateTime endDateUtc) {
  _stored->ActiveTournamentEndDate.Set({endDateUtc});
}

void PlayerPrefsGameAccess::RemoveCurrentActiveTournamentDate() { _stored->ActiveTournamentEndDate.Set({}); }

engine::TournamentScoreDataLocalCache PlayerPrefsGameAccess::GetTournamentScoreDataLocalCache() {
  return _stored->TournamentScore.Value();
}

void PlayerPrefsGameAccess::SetTournamentScoreDataLocalCache(const engine::TournamentScoreDataLocalCache& cache) {
  _stored->TournamentScore.Set(cache);
}

// ---- The two backlogs

void PlayerPrefsGameAccess::EnqueueClientServerSyncBacklog(BacklogRequest request) {
  Enqueue(_stored->ClientServerSyncBackLog, std::move(request));
}

PlayerPrefsGameAccess::BacklogRequest PlayerPrefsGameAccess::TryDequeueClientServerSyncBacklog() {
  return TryDequeue(_stored->ClientServerSyncBackLog);
}

PlayerPrefsGameAccess::BacklogRequest PlayerPrefsGameAccess::TryPeekClientServerSyncBacklog() {
  return TryPeek(_stored->ClientServerSyncBackLog);
}

bool PlayerPrefsGameAccess::IsClientServerSyncBacklogEmpty() {
  return _stored->ClientServerSyncBackLog.Value().empty();
}

void PlayerPrefsGameAccess::EnqueueNotificationToBacklog(Notification notification) {
  Enqueue(_stored->NotificationQueue, std::move(notification));
}

PlayerPrefsGameAccess::Notification PlayerPrefsGameAccess::TryDequeueNotificationFromBacklog() {
  return TryDequeue(_stored->NotificationQueue);
}

}  // namespace client
