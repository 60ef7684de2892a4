/*
 * Makes the services of a run known to the dependency container. StageEndEventController is built
 * from two of the others: its constructor takes references to QuestionMarkEventService and
 * ReplaceSymbolsService, to which it hands the stage ends that are theirs, so both must stay
 * registered as long as it is. What else these constructors take, such as the content controller,
 * the random provider and the shop service, is not registered here.
 */
#include "engine/module.h"

#include "engine/config/game_metadata_controller.h"
#include "engine/config/lockers/content_locker_handler.h"
#include "engine/contracts/notifications.h"
#include "engine/contracts/tournament.h"
#include "engine/foundations/random_provider.h"
#include "engine/foundations/time_utils.h"
#include "engine/logic/economy/in_game_shop_service.h"
#include "engine/logic/pickers/pick_flow.h"
#include "engine/logic/pickers/picker_factory.h"
#include "engine/logic/pickers/tokens.h"
#include "engine/logic/run/game_dto_factory.h"
#include "engine/logic/run/game_factory.h"
#include "engine/logic/run/game_state_controller.h"
#include "engine/logic/run/question_mark_service.h"
#include "engine/logic/run/stage_end_events.h"
#include "engine/logic/spin/entity_factory.h"
#include "engine/logic/spin/game_board_controller.h"
#include "engine/model/context/context_providers.h"
#include "engine/model/data_access/game_data_access.h"
#include "platform/container/container.h"

namespace engine {

void RegisterRunServices(platform::Container& container) {
  container.Register<GameFactory>();
  container.Register<GameDtoFactory>();
  container.Register<GameStateController>();
  container.Register<StageEndEventController>();
  container.Register<QuestionMarkEventService>();
  container.Register<ReplaceSymbolsService>();
}

}  // namespace engine
