/*
 * Announces the spin logic to the rest of the engine: one function registers component types with
 * the platform, the other registers the services with the container. The services receive one
 * another through constructor parameters, so a new dependency among them has to be registered as
 * well.
 */
#include "engine/module.h"

#include "engine/config/game_metadata_controller.h"
#include "engine/config/lockers/content_locker_handler.h"
#include "engine/foundations/random_provider.h"
#include "engine/foundations/signals.h"
#include "engine/logic/spin/entity_factory.h"
#include "engine/logic/spin/game_board_controller.h"
#include "engine/logic/spin/game_system_controller.h"
#include "engine/logic/spin/generation/placement_components.h"
#include "engine/logic/spin/generation/tutorial_board_generator.h"
#include "engine/logic/spin/symbol_series.h"
#include "engine/model/context/context_providers.h"
#include "engine/model/context/spin_context.h"
#include "engine/model/data_access/game_data_access.h"
#include "platform/core/description.h"

namespace engine {

void RegisterSpinTypes() {
  platform::RegisterTypes<OnePerGameComponent, WildSymbolMergableComponent, AlwaysOnBoardComponent,
                          AlwaysInCenterComponent>();
}

void RegisterSpinServices(platform::Container& container) {
  container.Register<ContextProvider>();
  container.Register<GameContextProvider>();
  container.Register<GameSpinContextProvider>();
  // Registered under the interface, so that users can ask for IGameSystemsController without
  // knowing the class.
  container.RegisterAs<GameSystemController, IGameSystemsController>();
  container.Register<GameBoardController>();
  container.Register<SymbolSeriesController>();
  container.Register<EntityFactory>();
  // Both generators are registered under their own types, because the locator takes a reference to
  // each and chooses between them per call.
  container.Register<BaseBoardGenerator>();
  container.Register<TutorialWorldBoardGenerator>();
  container.Register<BoardGeneratorServiceLocator>();
}

}  // namespace engine
