#include "engine/meta/save/adopt_save.h"

#include "engine/foundations/game_container.h"
#include "engine/meta/online/client_message_queue.h"
#include "engine/meta/online/remote_authentication.h"
#include "engine/model/data_access/game_data_access.h"
#include "engine/model/player/player.h"

namespace engine {

void AdoptSave(IGameContainer& container, platform::Ref<Player> save) {
  IGameDataAccess& store = container.GetInstance<IGameDataAccess>();
  const platform::Ref<Player> former = store.GetPlayerState();
  if (former && former->Id != save->Id) {
    store.ForgetPlayer();
    container.GetInstance<ClientMessageQueueService>().ForgetAll();
  }
  store.SetPlayerState(std::move(save));
  container.GetInstance<RemoteAuthenticationService>().OnSaveAdopted();
}

}  // namespace engine
