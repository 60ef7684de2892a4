#include "client/startup/preloader.h"

#include "platform/scene/scenes.h"

namespace client {

void PreloaderSceneController::InternalInit() { platform::TheScenes().Load("Common").Forget(); }

}  // namespace client
