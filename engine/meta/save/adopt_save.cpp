#include "engine/meta/save/adopt_save.h"

#include "engine/config/game_config.h"
#include "engine/config/game_metadata_controller.h"
#include "engine/config/tutorial/tutorial_config.h"
#include "engine/config/worlds/hero_metadata.h"
#include "engine/foundations/game_container.h"
#include "engine/meta/online/client_message_queue.h"
#include "engine/meta/online/cloud_save.h"
#include "engine/meta/online/remote_authentication.h"
#include "engine/meta/online/tournaments/score.h"
#include "engine/model/context/context_providers.h"
#include "engine/model/data_access/game_data_access.h"
#include "engine/model/notifications/notification.h"
#include "engine/model/player/player.h"
#include "engine/model/run/game.h"
#include "platform/async/main_loop.h"
#include "platform/async/time_limit.h"

namespace engine {

using platform::Make;
using platform::Ref;
using platform::Task;

namespace {

// The next player has to wait during this time.
constexpr std::chrono::seconds FarewellTimeLimit{5};

// Errors are ignored, because the next player must not be kept waiting. What the server doesn't accept now is lost.
Task<> TrySend(IGameContainer& container, Ref<const IBacklogRequest> request, platform::CancellationToken token) {
  co_await container.GetInstance<MediatorService>().Send(std::move(request), std::move(token)).End();
}

Task<> UploadWhatIsLeft(IGameContainer& container, Ref<Player> former) {
  IGameDataAccess& store = container.GetInstance<IGameDataAccess>();
  const platform::TimeLimit limit(container.GetInstance<platform::MainLoop>(), FarewellTimeLimit);
  while (const auto entry = store.TryPeekClientServerSyncBacklog()) {
    if (entry->Request.As<const SyncScoreWithServerRequest>())
      co_await TrySend(container, entry->Request, limit.Token());
    // The sync agent may have removed the entry already.
    if (store.TryPeekClientServerSyncBacklog() == entry) store.TryDequeueClientServerSyncBacklog();
  }
  // Rewards are kept, because the server sends each only once.
  while (const auto notification = store.TryDequeueNotificationFromBacklog()) {
    if (const auto prize = notification.As<IClaimableNotification>()) former->ClaimableNotifications.push_back(prize);
  }
  former->IncrementSaveNumber();
  store.SetPlayerState(former);
  // The second attempt is for a save that is refused at first, but has more progress than that of another device.
  for (int attempt = 0; attempt < 2; ++attempt)
    co_await TrySend(container, Make<SyncLocalSaveWithServerRequest>(former->SaveNumber()), limit.Token());
}

// These runs are deleted, because their progress would count for the world that the hero is in now.
void DeleteRunsInOtherWorlds(IGameContainer& container, Ref<Player> save) {
  const auto& content = container.GetInstance<GameMetadataController>();
  const bool isInTutorial = IsInTutorial(container.GetInstance<ContextProvider>().GetContext(save, nullptr));
  const auto isInTheSameWorld = [&](const Game& run) {
    if (isInTutorial) return run.WorldId == content.GameConfig().TutorialConfig->TutorialWorldId;
    const HeroMetadata& hero = *content.GetHeroByType(run.InGameHeroType);
    const PlayerHeroData& progress = save->Progress.HeroCatalog.GetOrCreateHeroDataByType(hero.HeroType);
    const auto world = content.GetWorldById(run.WorldId);
    return world && hero.GetWorldIdForRunsIn(*world) == hero.GetBoundedWorldIdByIndex(progress.LastUnlockedWorldIndex);
  };
  IGameDataAccess& store = container.GetInstance<IGameDataAccess>();
  for (const Ref<Game>& run : store.GetAllGames()) {
    if (!run->IsEventGame(content) && !isInTheSameWorld(*run)) store.DeleteGameState(run);
  }
}

}  // namespace

Task<> AdoptSave(IGameContainer& container, Ref<Player> save) {
  IGameDataAccess& store = container.GetInstance<IGameDataAccess>();
  const Ref<Player> former = store.GetPlayerState();
  if (former && former->Id != save->Id) {
    co_await UploadWhatIsLeft(container, former);
    store.ForgetPlayer();
    container.GetInstance<ClientMessageQueueService>().ForgetAll();
  }
  DeleteRunsInOtherWorlds(container, save);
  store.SetPlayerState(std::move(save));
  container.GetInstance<RemoteAuthenticationService>().OnSaveAdopted();
}

}  // namespace engine
