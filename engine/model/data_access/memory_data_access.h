// Keeps everything in memory: nothing outlives the process. Each worker that plays out copies of a run has one of its
// own, so that simulated spins never touch the real store.
#pragma once

#include <deque>
#include <map>

#include "engine/model/data_access/game_data_access.h"
#include "engine/model/run/hero_and_game_mode.h"
#include "platform/core/ordered_map.h"

namespace engine {

class IGameMetadataController;
class ITimeUtils;

class MemoryDataAccess : public IGameDataAccess {
 public:
  MemoryDataAccess(const ITimeUtils& timeUtils, const IGameMetadataController& metadataController);
  ~MemoryDataAccess() override;

  platform::Ref<Player> GetPlayerState() override { return _player; }
  void SetPlayerState(platform::Ref<Player> player) override { _player = std::move(player); }
  PlayerSaveRawSnapshot GetLastSavedState() override;

  std::optional<platform::Guid> GetRemoteIdentity() override { return _remoteIdentity.RemoteIdentity; }
  void SetRemoteIdentity(const platform::Guid& remoteIdentity) override {
    _remoteIdentity.RemoteIdentity = remoteIdentity;
  }
  std::optional<ExternalIdType> GetExternalIdTypeUsedToLogin() override { return _remoteIdentity.ExternalIdTypeUsed; }
  void SetExternalIdTypeUsedToLogin(ExternalIdType externalIdType) override {
    _remoteIdentity.ExternalIdTypeUsed = externalIdType;
  }
  std::int32_t GetLastSaveNumberSynced() override { return _remoteIdentity.LastSaveNumberSynced; }
  void SetLastSaveNumberSynced(std::int32_t lastSaveNumberSynced) override {
    _remoteIdentity.LastSaveNumberSynced = lastSaveNumberSynced;
  }

  platform::Ref<Game> GetCurrentlyActiveGame() override;
  platform::Ref<Game> GetGame(const platform::Guid& runId) override;
  platform::Ref<Game> GetGame(HeroType heroType, GameModeType gameModeType) override;
  void SetGameState(platform::Ref<Game> game) override;
  void DeleteGameState(platform::Ref<Game> game) override;
  std::vector<platform::Ref<Game>> GetAllGames() override;
  std::vector<platform::Ref<Game>> GetAllHeroGames(HeroType heroType) override;
  std::vector<platform::Ref<Game>> GetAllGamesOfType(GameModeType gameModeType) override;
  void ClearAllGames() override;

  platform::Ref<PlayerProfile> GetPlayerProfile() override { return _playerProfile; }
  void SetPlayerProfile(platform::Ref<PlayerProfile> playerProfile) override {
    _playerProfile = std::move(playerProfile);
  }

  platform::Ref<TournamentLocalCache> GetTournamentLocalCache() override { return _tournamentLocalCache; }
  void SetTournamentLocalCache(platform::Ref<TournamentLocalCache> cache) { _tournamentLocalCache = std::move(cache); }
  // Puts the cache of a tournament that began more than a day ago aside; false where there is none such.
  bool TryMoveLocalCacheToCompletedTournament();

  std::optional<platform::DateTime> GetActiveTournamentEndDate() override { return _tournamentEndDate; }
  void SetActiveTournamentEndDate(platform::DateTime endDateUtc) override { _tournamentEndDate = endDateUtc; }
  void RemoveCurrentActiveTournamentDate() override { _tournamentEndDate.reset(); }
  TournamentScoreDataLocalCache GetTournamentScoreDataLocalCache() override { return _tournamentScore; }
  void SetTournamentScoreDataLocalCache(const TournamentScoreDataLocalCache& cache) override {
    _tournamentScore = cache;
  }

  void EnqueueClientServerSyncBacklog(platform::Ref<ClientServerBacklogRequestModel> request) override;
  platform::Ref<ClientServerBacklogRequestModel> TryDequeueClientServerSyncBacklog() override;
  platform::Ref<ClientServerBacklogRequestModel> TryPeekClientServerSyncBacklog() override;
  bool IsClientServerSyncBacklogEmpty() override { return _clientServerSyncBackLog.empty(); }

  void EnqueueNotificationToBacklog(platform::Ref<INotification> notification) override;
  platform::Ref<INotification> TryDequeueNotificationFromBacklog() override;

 private:
  HeroAndGameMode PlaceOf(const Game& game) const;

  const ITimeUtils& _timeUtils;
  const IGameMetadataController& _metadataController;
  platform::Ref<Player> _player;
  platform::OrderedMap<platform::Guid, platform::Ref<Game>> _runIdIndex;
  platform::OrderedMap<HeroAndGameMode, platform::Ref<Game>> _heroAndGameModeIndex;
  platform::Ref<PlayerProfile> _playerProfile;
  RemoteIdentityLocalCache _remoteIdentity;
  platform::Ref<TournamentLocalCache> _tournamentLocalCache;
  std::map<platform::DateTime, platform::Ref<TournamentLocalCache>> _unclaimedTournaments;  // by their start
  std::optional<platform::DateTime> _tournamentEndDate;
  TournamentScoreDataLocalCache _tournamentScore;
  std::deque<platform::Ref<ClientServerBacklogRequestModel>> _clientServerSyncBackLog;
  std::deque<platform::Ref<INotification>> _notificationQueue;
};

}  // namespace engine
