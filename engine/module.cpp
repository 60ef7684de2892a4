#include "engine/module.h"

#include "engine/foundations/module.h"

namespace engine {

void RegisterTypes() {
  RegisterModelTypes();
  RegisterConfigTypes();
  RegisterSpinTypes();
  RegisterPickerTypes();
  RegisterEconomyTypes();
  RegisterModifierTypes();
  RegisterNodeTypes();
  RegisterSystemTypes();
  RegisterRunTypes();
  RegisterDifficultyTypes();
  RegisterMetaTypes();
}

void RegisterEngine(IGameContainer& container) {
  RegisterMetaServices(container.Container());
  RegisterGameLogic(container, ContainerRole::Main);
  RegisterUtilServices(container);
  RegisterInMemoryDataAccess(container);
  RegisterSignalDispatcher(container);
  RegisterEmptyAnalyticsEventProvider(container.Container());
}

}  // namespace engine
