#include "engine/model/data_access/memory_data_access.h"

#include "engine/contracts/content.h"
#include "engine/contracts/worlds.h"
#include "engine/foundations/time_utils.h"
#include "engine/model/player/player.h"
#include "engine/model/run/game.h"
#include "engine/model/tournament/local_cache.h"
#include "platform/core/json.h"

namespace engine {

namespace {

template <class Key>
platform::Ref<Game> Find(const platform::OrderedMap<Key, platform::Ref<Game>>& games, const Key& key) {
  const platform::Ref<Game>* const game = games.Find(key);
  return game ? *game : nullptr;
}

template <class Key, class Condition>
std::vector<platform::Ref<Game>> FindAll(const platform::OrderedMap<Key, platform::Ref<Game>>& games,
                                         Condition condition) {
  std::vector<platform::Ref<Game>> found;
  for (const auto& [key, game] : games) {
    if (condition(key)) found.push_back(game);
  }
  return found;
}

template <class T>
platform::Ref<T> TakeFirst(std::deque<platform::Ref<T>>& queue) {
  if (queue.empty()) return nullptr;
  platform::Ref<T> first = std::move(queue.front());
  queue.pop_front();
  return first;
}

}  // namespace

MemoryDataAccess::MemoryDataAccess(const ITimeUtils& timeUtils, const IGameMetadataController& metadataController)
    : _timeUtils(timeUtils), _metadataController(metadataController) {}
MemoryDataAccess::~MemoryDataAccess() = default;

PlayerSaveRawSnapshot MemoryDataAccess::GetLastSavedState() {
  if (!_player) return {};
  return {platform::WriteJson(_player), _player->SaveNumber()};
}

platform::Ref<Game> MemoryDataAccess::GetCurrentlyActiveGame() {
  return GetGame(_player->LastActiveGameId.value_or(platform::Guid()));
}

platform::Ref<Game> MemoryDataAccess::GetGame(const platform::Guid& runId) { return Find(_runIdIndex, runId); }

platform::Ref<Game> MemoryDataAccess::GetGame(HeroType heroType, GameModeType gameModeType) {
  return Find(_heroAndGameModeIndex, {heroType, gameModeType});
}

void MemoryDataAccess::SetGameState(platform::Ref<Game> game) {
  const HeroAndGameMode place = PlaceOf(*game);
  _runIdIndex.Set(game->RunId, game);
  _heroAndGameModeIndex.Set(place, game);
}

void MemoryDataAccess::DeleteGameState(platform::Ref<Game> game) {
  _runIdIndex.Remove(game->RunId);
  if (_metadataController.GetWorld(game->WorldId)) {
    _heroAndGameModeIndex.Remove(PlaceOf(*game));
    return;
  }
  // Its world is gone, and with it the knowledge of its mode.
  for (const auto& mode : platform::NamedValues<GameModeType>()) {
    const HeroAndGameMode place{game->InGameHeroType, mode.Value};
    const platform::Ref<Game> stored = Find(_heroAndGameModeIndex, place);
    if (stored && stored->RunId == game->RunId) _heroAndGameModeIndex.Remove(place);
  }
}

std::vector<platform::Ref<Game>> MemoryDataAccess::GetAllGames() {
  return FindAll(_runIdIndex, [](const platform::Guid&) { return true; });
}

std::vector<platform::Ref<Game>> MemoryDataAccess::GetAllHeroGames(HeroType heroType) {
  return FindAll(_heroAndGameModeIndex, [&](const HeroAndGameMode& place) { return place.Hero == heroType; });
}

std::vector<platform::Ref<Game>> MemoryDataAccess::GetAllGamesOfType(GameModeType gameModeType) {
  return FindAll(_heroAndGameModeIndex, [&](const HeroAndGameMode& place) { return place.Mode == gameModeType; });
}

void MemoryDataAccess::ClearAllGames() {
  _runIdIndex.Clear();
  _heroAndGameModeIndex.Clear();
}

bool MemoryDataAccess::TryMoveLocalCacheToCompletedTournament() {
  if (!_tournamentLocalCache) return false;
  const platform::DateTime start = _tournamentLocalCache->TournamentStartTime;
  if (start.AddDays(1) >= _timeUtils.GetCurrentUtcDateTime()) return false;
  _unclaimedTournaments.try_emplace(start, std::exchange(_tournamentLocalCache, nullptr));
  return true;
}

void MemoryDataAccess::EnqueueClientServerSyncBacklog(platform::Ref<ClientServerBacklogRequestModel> request) {
  _clientServerSyncBackLog.push_back(std::move(request));
}

platform::Ref<ClientServerBacklogRequestModel> MemoryDataAccess::TryDequeueClientServerSyncBacklog() {
  return TakeFirst(_clientServerSyncBackLog);
}

platform::Ref<ClientServerBacklogRequestModel> MemoryDataAccess::TryPeekClientServerSyncBacklog() {
  return _clientServerSyncBackLog.empty() ? nullptr : _clientServerSyncBackLog.front();
}

void MemoryDataAccess::EnqueueNotificationToBacklog(platform::Ref<INotification> notification) {
  _notificationQueue.push_back(std::move(notification));
}

platform::Ref<INotification> MemoryDataAccess::TryDequeueNotificationFromBacklog() {
  return TakeFirst(_notificationQueue);
}

HeroAndGameMode MemoryDataAccess::PlaceOf(const Game& game) const {
  return {game.InGameHeroType, _metadataController.GetWorld(game.WorldId)->GameModeType()};
}

}  // namespace engine
