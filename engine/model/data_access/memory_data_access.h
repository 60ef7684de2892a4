// Keeps everything in memory, so nothing is left when the process ends. Each thread that simulates spins has its own
// instance, so that it never changes the real data.
#pragma once

#include <deque>
#include <map>

#include "engine/model/data_access/game_data_access.h"
#include "engine/model/run/hero_and_game_mode.h"
#include "platform/core/ordered_map.h"

namespace engine {

class IGameMetadataController;
class ITimeUtils;

// All state is in one Records value. Objects behind a Ref are shared with the callers, but the
// remote identity and the tournament score are plain values: their getters return copies, and a
// change counts only once it is passed to a setter.
class MemoryDataAccess : public IGameDataAccess {
 public:
  // Keeps references to both arguments, so they must outlive this object.
  MemoryDataAccess(const ITimeUtils& timeUtils, const IGameMetadataController& metadataController);
  ~MemoryDataAccess() override;

  platform::Ref<Player> GetPlayerState() override { return _stored.Player; }
  // Replaces only the player. The runs, tournament data and backlogs stay; ForgetPlayer() is what
  // drops them.
  void SetPlayerState(platform::Ref<Player> player) override { _stored.Player = std::move(player); }
  void ForgetPlayer() override;
  PlayerSaveRawSnapshot GetLastSavedState() override;

  std::optional<platform::Guid> GetRemoteIdentity() override { return _stored.RemoteIdentity.RemoteIdentity; }
  void SetRemoteIdentity(const platform::Guid& remoteIdentity) override {
    _stored.RemoteIdentity.RemoteIdentity = remoteIdentity;
  }
  std::optional<ExternalIdType> GetExternalIdTypeUsedToLogin() override {
    return _stored.RemoteIdentity.ExternalIdTypeUsed;
  }
  void SetExternalIdTypeUsedToLogin(ExternalIdType externalIdType) override {
    _stored.RemoteIdentity.ExternalIdTypeUsed = externalIdType;
  }
  std::int32_t GetLastSaveNumberSynced() override { return _stored.RemoteIdentity.LastSaveNumberSynced; }
  // Stores the number as given, so a lower one also replaces a higher one.
  void SetLastSaveNumberSynced(std::int32_t lastSaveNumberSynced) override {
    _stored.RemoteIdentity.LastSaveNumberSynced = lastSaveNumberSynced;
  }

  platform::Ref<Game> GetCurrentlyActiveGame() override;
  platform::Ref<Game> GetGame(const platform::Guid& runId) override;
  platform::Ref<Game> GetGame(HeroType heroType, GameModeType gameModeType) override;
  void SetGameState(platform::Ref<Game> game) override;
  void DeleteGameState(platform::Ref<Game> game) override;
  std::vector<platform::Ref<Game>> GetAllGames() override;
  // This and GetAllGamesOfType() read the index by hero and mode, so they leave out runs that a
  // later one has replaced there. GetAllGames() reads the index by id and includes them.
  std::vector<platform::Ref<Game>> GetAllHeroGames(HeroType heroType) override;
  std::vector<platform::Ref<Game>> GetAllGamesOfType(GameModeType gameModeType) override;
  void ClearAllGames() override;

  platform::Ref<PlayerProfile> GetPlayerProfile() override { return _stored.PlayerProfile; }
  void SetPlayerProfile(platform::Ref<PlayerProfile> playerProfile) override {
    _stored.PlayerProfile = std::move(playerProfile);
  }

  platform::Ref<TournamentLocalCache> GetTournamentLocalCache() override { return _stored.TournamentLocalCache; }
  // Not part of IGameDataAccess, so callers need this class. It overwrites the current cache
  // without adding it to the completed ones; to keep the old one, it has to be moved there first.
  void SetTournamentLocalCache(platform::Ref<TournamentLocalCache> cache) {
    _stored.TournamentLocalCache = std::move(cache);
  }
  // Moves the cache of a tournament that started more than a day ago to the completed ones. Returns false if there is
  // none.
  bool TryMoveLocalCacheToCompletedTournament();

  std::optional<platform::DateTime> GetActiveTournamentEndDate() override { return _stored.TournamentEndDate; }
  void SetActiveTournamentEndDate(platform::DateTime endDateUtc) override { _stored.TournamentEndDate = endDateUtc; }
  void RemoveCurrentActiveTournamentDate() override { _stored.TournamentEndDate.reset(); }
  TournamentScoreDataLocalCache GetTournamentScoreDataLocalCache() override { return _stored.TournamentScore; }
  // Does not compare scores. A caller gets the copy, calls TrySetMaxScore() on it and stores the
  // copy here if that returned true.
  void SetTournamentScoreDataLocalCache(const TournamentScoreDataLocalCache& cache) override {
    _stored.TournamentScore = cache;
  }

  void EnqueueClientServerSyncBacklog(platform::Ref<ClientServerBacklogRequestModel> request) override;
  platform::Ref<ClientServerBacklogRequestModel> TryDequeueClientServerSyncBacklog() override;
  // Leaves the request in the queue, so a caller can look at the oldest one and remove it later
  // with TryDequeueClientServerSyncBacklog().
  platform::Ref<ClientServerBacklogRequestModel> TryPeekClientServerSyncBacklog() override;
  bool IsClientServerSyncBacklogEmpty() override { return _stored.ClientServerSyncBackLog.empty(); }

  void EnqueueNotificationToBacklog(platform::Ref<INotification> notification) override;
  platform::Ref<INotification> TryDequeueNotificationFromBacklog() override;

 private:
  // The default of each member stands for nothing stored, so assigning an empty Records brings
  // back the state of a new instance. A new member needs such a default too.
  struct Records {
    // The type is written with its namespace because the member has the same name and would hide
    // it inside this struct.
    platform::Ref<engine::Player> Player;
    platform::OrderedMap<platform::Guid, platform::Ref<Game>> RunIdIndex;
    // After runs A and B are stored for the same hero and mode, in that order, this holds only B,
    // while RunIdIndex holds both.
    platform::OrderedMap<HeroAndGameMode, platform::Ref<Game>> HeroAndGameModeIndex;
    platform::Ref<engine::PlayerProfile> PlayerProfile;
    RemoteIdentityLocalCache RemoteIdentity;
    platform::Ref<engine::TournamentLocalCache> TournamentLocalCache;
    // Filled by TryMoveLocalCacheToCompletedTournament(), with at most one cache for each start
    // time.
    std::map<platform::DateTime, platform::Ref<engine::TournamentLocalCache>> UnclaimedTournaments;  // by start time
    std::optional<platform::DateTime> TournamentEndDate;
    TournamentScoreDataLocalCache TournamentScore;
    std::deque<platform::Ref<ClientServerBacklogRequestModel>> ClientServerSyncBackLog;
    std::deque<platform::Ref<INotification>> NotificationQueue;
  };

  // The key of the run in HeroAndGameModeIndex. It depends on content, not only on the run.
  HeroAndGameMode PlaceOf(const Game& game) const;

  // Needed only to tell whether the current tournament started more than a day ago.
  const ITimeUtils& _timeUtils;
  const IGameMetadataController& _metadataController;
  Records _stored;
};

}  // namespace engine
