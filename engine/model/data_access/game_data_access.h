// Stores everything that the engine keeps between requests, and between two starts of the game: the player, the runs,
// and messages that the server or the client has not received yet.
//
// The functions return the stored objects themselves, not copies. Code that changes an object also changes the stored
// one, and must store it again at the end. Everything runs on the main loop.
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "engine/model/enumerations/player_types.h"
#include "engine/model/enumerations/run_types.h"
#include "platform/core/date_time.h"
#include "platform/core/described.h"
#include "platform/core/guid.h"
#include "platform/core/ref.h"

namespace engine {

class ClientServerBacklogRequestModel;
class Game;
class INotification;
class Player;
class PlayerProfile;
class TournamentLocalCache;

struct PlayerSaveRawSnapshot {
  std::string PlayerRawData;  // the player as saved text; empty before there is one
  std::int32_t SaveNumber = 0;
};

// The identity by which the server knows this player.
struct RemoteIdentityLocalCache {
  std::optional<platform::Guid> RemoteIdentity;
  std::optional<ExternalIdType> ExternalIdTypeUsed;
  std::int32_t LastSaveNumberSynced = 0;

  static void Describe(platform::Description<RemoteIdentityLocalCache>& type);
};

// The best score in the tournament that started at that time.
struct TournamentScoreDataLocalCache {
  platform::DateTime TournamentStartTimeUtc;
  std::int64_t MaxScore = 0;

  // Returns true if this is now the best score. The first score of a later tournament always is.
  bool TrySetMaxScore(platform::DateTime tournamentStartTime, std::int64_t score);
  // Returns 0 for a later tournament. For an earlier one, returns the score of this one.
  std::int64_t GetMaxScore(platform::DateTime tournamentDate) const {
    return tournamentDate > TournamentStartTimeUtc ? 0 : MaxScore;
  }

  static void Describe(platform::Description<TournamentScoreDataLocalCache>& type);
};

// All getters return nothing if there is no such object.
class IGameDataAccess {
 public:
  virtual ~IGameDataAccess() = default;

  virtual platform::Ref<Player> GetPlayerState() = 0;
  virtual void SetPlayerState(platform::Ref<Player> player) = 0;
  // Keeps the data that belongs to the device, which is how it signs in. See AdoptSave.
  virtual void ForgetPlayer() = 0;
  virtual PlayerSaveRawSnapshot GetLastSavedState() = 0;

  virtual std::optional<platform::Guid> GetRemoteIdentity() = 0;
  virtual void SetRemoteIdentity(const platform::Guid& remoteIdentity) = 0;
  virtual std::optional<ExternalIdType> GetExternalIdTypeUsedToLogin() = 0;
  virtual void SetExternalIdTypeUsedToLogin(ExternalIdType externalIdType) = 0;
  virtual std::int32_t GetLastSaveNumberSynced() = 0;
  virtual void SetLastSaveNumberSynced(std::int32_t lastSaveNumberSynced) = 0;

  // The run that the player is in.
  virtual platform::Ref<Game> GetCurrentlyActiveGame() = 0;
  virtual platform::Ref<Game> GetGame(const platform::Guid& runId) = 0;
  // The hero's latest run in that mode. Earlier ones can still be found by their id. Deleting an earlier one also
  // removes the latest from this lookup.
  virtual platform::Ref<Game> GetGame(HeroType heroType, GameModeType gameModeType) = 0;
  // Throws for a run whose world is missing in content.
  virtual void SetGameState(platform::Ref<Game> game) = 0;
  virtual void DeleteGameState(platform::Ref<Game> game) = 0;
  virtual std::vector<platform::Ref<Game>> GetAllGames() = 0;
  virtual std::vector<platform::Ref<Game>> GetAllHeroGames(HeroType heroType) = 0;
  virtual std::vector<platform::Ref<Game>> GetAllGamesOfType(GameModeType gameModeType) = 0;
  virtual void ClearAllGames() = 0;

  virtual platform::Ref<PlayerProfile> GetPlayerProfile() = 0;
  virtual void SetPlayerProfile(platform::Ref<PlayerProfile> playerProfile) = 0;

  virtual platform::Ref<TournamentLocalCache> GetTournamentLocalCache() = 0;
  virtual std::optional<platform::DateTime> GetActiveTournamentEndDate() = 0;
  virtual void SetActiveTournamentEndDate(platform::DateTime endDateUtc) = 0;
  virtual void RemoveCurrentActiveTournamentDate() = 0;
  virtual TournamentScoreDataLocalCache GetTournamentScoreDataLocalCache() = 0;
  virtual void SetTournamentScoreDataLocalCache(const TournamentScoreDataLocalCache& cache) = 0;

  // Requests that the server has not received yet, oldest first.
  virtual void EnqueueClientServerSyncBacklog(platform::Ref<ClientServerBacklogRequestModel> request) = 0;
  virtual platform::Ref<ClientServerBacklogRequestModel> TryDequeueClientServerSyncBacklog() = 0;
  virtual platform::Ref<ClientServerBacklogRequestModel> TryPeekClientServerSyncBacklog() = 0;
  virtual bool IsClientServerSyncBacklogEmpty() = 0;

  // Notifications that wait for the next answer to the client, the oldest first.
  virtual void EnqueueNotificationToBacklog(platform::Ref<INotification> notification) = 0;
  virtual platform::Ref<INotification> TryDequeueNotificationFromBacklog() = 0;
};

}  // namespace engine
