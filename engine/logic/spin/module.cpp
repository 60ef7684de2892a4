#include "engine/module.h"

#include "engine/logic/spin/context_providers.h"
#include "engine/logic/spin/entity_factory.h"
#include "engine/logic/spin/game_board_controller.h"
#include "engine/logic/spin/game_system_controller.h"
#include "engine/logic/spin/symbol_series.h"
#include "engine/model/context/spin_context.h"
#include "engine/config/game_metadata_controller.h"
#include "engine/foundations/signals.h"
#include "engine/model/data_access/game_data_access.h"
#include "platform/description.h"

namespace engine {

void RegisterSpinTypes() {
  platform::RegisterTypes<OnePerGameComponent, WildSymbolMergableComponent>();
}

void RegisterSpinServices(platform::Container& container) {
  container.Register<ContextProvider>();
  container.Register<GameContextProvider>();
  container.Register<GameSpinContextProvider>();
  container.Register<IGameSystemsController, GameSystemController>();
  container.Register<GameBoardController>();
  container.Register<SymbolSeriesController>();
  container.Register<EntityFactory>();
}

}  // namespace engine
