#include "engine/module.h"

#include "engine/foundations/module.h"
#include "platform/async/main_loop.h"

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
  RegisterMetaTypes();
}

// Receivers get signals in the order of registration: first the API's controllers, then the services between runs, then
// the rules of the run.
void RegisterEngine(IGameContainer& container, platform::MainLoop& loop) {
  container.Container().RegisterInstance(loop);
  RegisterMetaApis(container.Container());
  RegisterMetaServices(container.Container());
  RegisterGameLogic(container, ContainerRole::Main);
  RegisterUtilServices(container);
  RegisterInMemoryDataAccess(container);
  RegisterSignalDispatcher(container);
  RegisterEmptyAnalyticsEventProvider(container.Container());
}

}  // namespace engine
