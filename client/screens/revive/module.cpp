#include "client/screens/revive/module.h"

#include "client/screens/revive/out_of_spins.h"
#include "platform/scene/component_type.h"

namespace client {

void RegisterRevive() {
  platform::RegisterComponents<OutOfSpinsSceneController, OutOfSpinsView, ReviveOfferController>();
}

}  // namespace client
