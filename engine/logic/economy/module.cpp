#include "engine/module.h"

#include "engine/config/game_metadata_controller.h"
#include "engine/config/lockers/content_locker_handler.h"
#include "engine/contracts/notifications.h"
#include "engine/foundations/random_provider.h"
#include "engine/foundations/signals.h"
#include "engine/foundations/time_utils.h"
#include "engine/logic/economy/booster_pack_service.h"
#include "engine/logic/economy/in_game_shop_service.h"
#include "engine/logic/economy/loot_goblin_service.h"
#include "engine/logic/pickers/booster_generator.h"
#include "engine/logic/pickers/entity_picker.h"
#include "engine/logic/spin/entity_factory.h"
#include "platform/container/container.h"
#include "platform/core/description.h"

namespace engine {

void RegisterEconomyTypes() {}

void RegisterEconomyServices(platform::Container& container) {
  container.Register<BoosterPackService>();
  container.Register<InGameShopService>();
  container.Register<LootGoblinService>();
}

}  // namespace engine
