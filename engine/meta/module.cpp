#include "engine/module.h"

#include "engine/config/game_metadata_controller.h"
#include "engine/contracts/entity_picks.h"
#include "engine/contracts/relic_picks.h"
#include "engine/foundations/random_provider.h"
#include "engine/foundations/signals.h"
#include "engine/foundations/time_utils.h"
#include "engine/meta/client_message_queue.h"
#include "engine/meta/notification_service.h"
#include "engine/meta/player_dto_factory.h"
#include "engine/meta/player_factory.h"
#include "engine/meta/relic_picker_catch_up.h"
#include "engine/meta/relic_service.h"
#include "engine/meta/reward_logic_controller.h"
#include "engine/meta/tournament_modifier_provider.h"
#include "engine/model/data_access/game_data_access.h"
#include "platform/container/container.h"
#include "platform/core/description.h"

namespace engine {

void RegisterMetaTypes() {}

void RegisterMetaServices(platform::Container& container) {
  container.Register<PlayerFactory>();
  container.Register<PlayerDtoFactory>();
  container.Register<ClientMessageQueueService>();
  container.Register<NotificationService>();
  container.Register<INotificationService, NotificationService>();
  container.Register<IRewardLogicController, RewardLogicController>();
  container.Register<IRelicService, RelicService>();
  container.Register<ITournamentModifierProvider, TournamentModifierProvider>();
  AppendReceivers<RelicPickerInGamePickerCatchUpDispatcher>(container);
}

}  // namespace engine
