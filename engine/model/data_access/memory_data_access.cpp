/*
 * Keeps the runs in two indexes that share the same objects: one by run id, and one by hero and
 * mode, which has room for a single run in each place. Storing, deleting and clearing runs must
 * always touch both, or a deleted run could still be found through the other. The mode is not
 * taken from the run but from its world in content. The two backlogs are queues that are filled at
 * the back and emptied from the front.
 */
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

// Returns another reference to the stored run, or null if the key is missing. Key is deduced from
// the map alone when the caller passes the key in braces.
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
  // The reference is moved out before the pop, which destroys the element.
  platform::Ref<T> first = std::move(queue.front());
  queue.pop_front();
  return first;
}

}  // namespace

MemoryDataAccess::MemoryDataAccess(const ITimeUtils& timeUtils, const IGameMetadataController& metadataController)
    : _timeUtils(timeUtils), _metadataController(metadataController) {}
MemoryDataAccess::~MemoryDataAccess() = default;

void MemoryDataAccess::ForgetPlayer() {
  // The assignment below resets every record, so whatever must survive has to be copied out first
  // and put back afterwards.
  const RemoteIdentityLocalCache device = _stored.RemoteIdentity;
  _stored = {};
  _stored.RemoteIdentity = device;
}

PlayerSaveRawSnapshot MemoryDataAccess::GetLastSavedState() {
  if (!_stored.Player) return {};
  // The text is written anew on each call, so it includes changes made to the stored player since
  // it was set.
  return {platform::WriteJson(_stored.Player), _stored.Player->SaveNumber()};
}

platform::Ref<Game> MemoryDataAccess::GetCurrentlyActiveGame() {
  // If the player has no last run, the empty id is looked up.
  return GetGame(_stored.Player->LastActiveGameId.value_or(platform::Guid()));
}

platform::Ref<Game> MemoryDataAccess::GetGame(const platform::Guid& runId) { return Find(_stored.RunIdIndex, runId); }

platform::Ref<Game> MemoryDataAccess::GetGame(HeroType heroType, GameModeType gameModeType) {
  return Find(_stored.HeroAndGameModeIndex, {heroType, gameModeType});
}

void MemoryDataAccess::SetGameState(platform::Ref<Game> game) {
  // Comes first because it can fail for a missing world. Neither index has been changed by then.
  const HeroAndGameMode place = PlaceOf(*game);
  _stored.RunIdIndex.Set(game->RunId, game);
  // Replaces an earlier run of the same hero and mode here, while that run stays in the index by
  // id. The reference is moved only now, as the line above still needs it.
  _stored.HeroAndGameModeIndex.Set(place, std::move(game));
}

void MemoryDataAccess::DeleteGameState(platform::Ref<Game> game) {
  _stored.RunIdIndex.Remove(game->RunId);
  // PlaceOf() needs the world, so its presence is checked first.
  if (_metadataController.GetWorld(game->WorldId)) {
    _stored.HeroAndGameModeIndex.Remove(PlaceOf(*game));
    return;
  }
  // Without its world, the run's mode is unknown, so all modes are searched.
  for (const auto& mode : platform::NamedValues<GameModeType>()) {
    const HeroAndGameMode place{game->InGameHeroType, mode.Value};
    const platform::Ref<Game> stored = Find(_stored.HeroAndGameModeIndex, place);
    // The hero's entries for other modes belong to other runs, so only an entry with the same run
    // id is removed.
    if (stored && stored->RunId == game->RunId) _stored.HeroAndGameModeIndex.Remove(place);
  }
}

std::vector<platform::Ref<Game>> MemoryDataAccess::GetAllGames() {
  return FindAll(_stored.RunIdIndex, [](const platform::Guid&) { return true; });
}

std::vector<platform::Ref<Game>> MemoryDataAccess::GetAllHeroGames(HeroType heroType) {
  return FindAll(_stored.HeroAndGameModeIndex, [&](const HeroAndGameMode& place) { return place.Hero == heroType; });
}

std::vector<platform::Ref<Game>> MemoryDataAccess::GetAllGamesOfType(GameModeType gameModeType) {
  return FindAll(_stored.HeroAndGameModeIndex,
                 [&](const HeroAndGameMode& place) { return place.Mode == gameModeType; });
}

void MemoryDataAccess::ClearAllGames() {
  _stored.RunIdIndex.Clear();
  _stored.HeroAndGameModeIndex.Clear();
}

bool MemoryDataAccess::TryMoveLocalCacheToCompletedTournament() {
  if (!_stored.TournamentLocalCache) return false;
  const platform::DateTime start = _stored.TournamentLocalCache->TournamentStartTime;
  // Exactly one day is not enough. A tournament that started at noon on day 1 stays current at
  // noon on day 2 and is moved at any later moment.
  if (start.AddDays(1) >= _timeUtils.GetCurrentUtcDateTime()) return false;
  // The exchange leaves no current cache behind, so a second call returns false until a new one is
  // set. An entry that already exists for this start time is kept.
  _stored.UnclaimedTournaments.try_emplace(start, std::exchange(_stored.TournamentLocalCache, nullptr));
  return true;
}

void MemoryDataAccess::EnqueueClientServerSyncBacklog(platform::Ref<ClientServerBacklogRequestModel> request) {
  _stored.ClientServerSyncBackLog.push_back(std::move(request));
}

platform::Ref<ClientServerBacklogRequestModel> MemoryDataAccess::TryDequeueClientServerSyncBacklog() {
  return TakeFirst(_stored.ClientServerSyncBackLog);
}

platform::Ref<ClientServerBacklogRequestModel> MemoryDataAccess::TryPeekClientServerSyncBacklog() {
  return _stored.ClientServerSyncBackLog.empty() ? nullptr : _stored.ClientServerSyncBackLog.front();
}

void MemoryDataAccess::EnqueueNotificationToBacklog(platform::Ref<INotification> notification) {
  _stored.NotificationQueue.push_back(std::move(notification));
}

platform::Ref<INotification> MemoryDataAccess::TryDequeueNotificationFromBacklog() {
  return TakeFirst(_stored.NotificationQueue);
}

HeroAndGameMode MemoryDataAccess::PlaceOf(const Game& game) const {
  // Works only for a run whose world is in content.
  return {game.InGameHeroType, _metadataController.GetWorld(game.WorldId)->GameModeType()};
}

}  // namespace engine
