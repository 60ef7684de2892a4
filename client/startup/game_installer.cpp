#include "client/startup/game_installer.h"

#include "client/startup/composition.h"
#include "client/utils/scene/auto_initializable.h"
#include "platform/scene/component_type.h"

namespace client {

using namespace platform;

void GameInstaller::InstallBindings(Scope& scope) {
  InstallRun(scope);
  for (const Ptr<Component> shared : TheScenes().Find("Common")->FindAll<Component>()) {
    QueueInjection(scope, *shared);
    if (Is<IAutoInitializable>(shared)) scope.Manage(*shared);
  }
  AutoInitializableMonoInstaller::InstallIInitializableObjects(scope, GetNode());
}

}  // namespace client
