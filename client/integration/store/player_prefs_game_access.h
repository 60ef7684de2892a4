// The engine's store on the device. Each change is written into the preferences at once, and all changes of a request
// are saved to disk together at its end. Damaged data never keeps the game from starting: see stored_entry.h.
#pragma once

#include <vector>

#include "client/integration/store/stored_entry.h"
#include "engine/model/data_access/memory_data_access.h"

namespace engine {
class GameMetadataController;
}

namespace client {

class PlayerPrefsGameAccess final : public engine::IGameDataAccess {
 public:
  struct Needs {
    const engine::ITimeUtils& TimeUtils;
    const engine::GameMetadataController& Metadata;
    engine::IDebug& Debug;
  };

  using Game = platform::Ref<engine::Game>;
  using BacklogRequest = platform::Ref<engine::ClientServerBacklogRequestModel>;
  using Notification = platform::Ref<engine::INotification>;

  // The content must be loaded before the runs are read, but not before this.
  explicit PlayerPrefsGameAccess(const Needs& needs);
  ~PlayerPrefsGameAccess() override;

  // Whether parts of the player or the runs couldn't be read at this start.
  bool WasSaveDamaged() const { return _stored->Player.WasDamaged() || _stored->Games.WasDamaged(); }
  // To be called if the start fails after the login. Keeps the texts as they were before, because the login has written
  // new ones, and the old ones may be needed to repair the save.
  void KeepSaveAsFound();

  platform::Ref<engine::Player> GetPlayerState() override;
  void SetPlayerState(platform::Ref<engine::Player> player) override;
  // Also deletes everything that the client has stored about the player.
  void ForgetPlayer() override;
  // The snapshot's number is 0 until a player has been stored since the start.
  engine::PlayerSaveRawSnapshot GetLastSavedState() override;

  std::optional<platform::Guid> GetRemoteIdentity() override;
  void SetRemoteIdentity(const platform::Guid& remoteIdentity) override;
  std::optional<engine::ExternalIdType> GetExternalIdTypeUsedToLogin() override;
  void SetExternalIdTypeUsedToLogin(engine::ExternalIdType externalIdType) override;
  std::int32_t GetLastSaveNumberSynced() override;
  void SetLastSaveNumberSynced(std::int32_t lastSaveNumberSynced) override;

  Game GetCurrentlyActiveGame() override;
  Game GetGame(const platform::Guid& runId) override;
  Game GetGame(engine::HeroType heroType, engine::GameModeType gameModeType) override;
  void SetGameState(Game game) override;
  void DeleteGameState(Game game) override;
  std::vector<Game> GetAllGames() override;
  std::vector<Game> GetAllHeroGames(engine::HeroType heroType) override;
  std::vector<Game> GetAllGamesOfType(engine::GameModeType gameModeType) override;
  void ClearAllGames() override;

  platform::Ref<engine::PlayerProfile> GetPlayerProfile() override;
  void SetPlayerProfile(platform::Ref<engine::PlayerProfile> playerProfile) override;

  platform::Ref<engine::TournamentLocalCache> GetTournamentLocalCache() override;
  std::optional<platform::DateTime> GetActiveTournamentEndDate() override;
  void SetActiveTournamentEndDate(platform::DateTime endDateUtc) override;
  void RemoveCurrentActiveTournamentDate() override;
  engine::TournamentScoreDataLocalCache GetTournamentScoreDataLocalCache() override;
  void SetTournamentScoreDataLocalCache(const engine::TournamentScoreDataLocalCache& cache) override;

  void EnqueueClientServerSyncBacklog(BacklogRequest request) override;
  BacklogRequest TryDequeueClientServerSyncBacklog() override;
  BacklogRequest TryPeekClientServerSyncBacklog() override;
  bool IsClientServerSyncBacklogEmpty() override;

  void EnqueueNotificationToBacklog(Notification notification) override;
  Notification TryDequeueNotificationFromBacklog() override;

 private:
  struct Records {
    explicit Records(engine::IDebug& debug);

    StoredEntry<platform::Ref<engine::Player>> Player;
    StoredEntry<std::vector<Game>> Games;
    StoredEntry<platform::Ref<engine::PlayerProfile>> PlayerProfile;
    StoredEntry<engine::RemoteIdentityLocalCache> RemoteIdentity;
    StoredEntry<platform::Ref<engine::TournamentLocalCache>> Tournament;
    StoredEntry<engine::TournamentScoreDataLocalCache> TournamentScore;
    StoredEntry<DataAccessBox> ActiveTournamentEndDate;
    StoredEntry<std::vector<BacklogRequest>> ClientServerSyncBackLog;
    StoredEntry<std::vector<Notification>> NotificationQueue;
  };

  void ForgetLostPlayer();
  engine::MemoryDataAccess& Runs();
  void StoreRuns();

  const Needs _needs;
  std::optional<Records> _stored;
  std::optional<engine::MemoryDataAccess> _runIndexes;
  std::int32_t _lastCachedRawDataPlayerVersion = 0;
};

}  // namespace client
