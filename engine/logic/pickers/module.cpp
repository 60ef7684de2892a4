/*
 * Makes the picker components known to the type registry and the picker services known to the
 * container. The services depend on one another through their constructors and through
 * GetInstance, so one that is left out here is missed only by the code that asks for it.
 */
#include "engine/module.h"

#include "engine/config/game_metadata_controller.h"
#include "engine/config/lockers/content_locker_handler.h"
#include "engine/config/lockers/entity_unlocks.h"
#include "engine/contracts/difficulty.h"
#include "engine/contracts/notifications.h"
#include "engine/logic/pickers/booster_generator.h"
#include "engine/logic/pickers/entity_picker.h"
#include "engine/logic/pickers/entity_pool.h"
#include "engine/logic/pickers/pick_builders.h"
#include "engine/logic/pickers/pick_flow.h"
#include "engine/logic/pickers/picker_factory.h"
#include "engine/logic/pickers/picker_luck.h"
#include "engine/logic/pickers/tokens.h"
#include "platform/container/container.h"
#include "platform/core/description.h"

namespace engine {

void RegisterPickerTypes() {
  platform::RegisterTypes<AppearsInPickerOnlyIfAnyDependentEntityInInventoryComponent,
                          OnlyIfFeatureAvailableComponent>();
}

void RegisterPickerServices(platform::Container& container) {
  // What a picker offers
  container.Register<EntityPoolController>();
  container.Register<PickerLuckModifiersController>();
  // Its constructor takes the luck controller registered above, and also the content, debug and
  // random services, which have to be registered outside this function.
  container.Register<EntityPickerService>();
  container.Register<BoosterGeneratorService>();
  container.Register<CurrencyPriceController>();
  container.Register<EntityPickInputStateFactory>();
  // Registered under the interface as well as the class, because users may ask for either.
  // RelicPickService is treated the same way.
  container.Register<IEntityPickInputStateFactory, EntityPickInputStateFactory>();
  container.Register<IScriptedPickBuilder, ScriptedPickBuilder>();
  // When pickers come
  container.Register<SymbolPickController>();
  // Available only through its interface, like ScriptedPickBuilder.
  container.Register<ISymbolPickerQueue, SymbolPickerQueue>();
  container.Register<RelicPickService>();
  container.Register<IRelicPickService, RelicPickService>();
  container.Register<EntityPickStageEndController>();
  // Tokens
  container.Register<RerollPickerController>();
  container.Register<RemoveEntityController>();
}

}  // namespace engine
