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

// Signals are heard in the order of registration: by the API's controllers, then between runs, then by the run.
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
