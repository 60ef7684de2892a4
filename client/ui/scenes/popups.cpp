#include "client/ui/scenes/popups.h"

#include "platform/scene/component_type.h"

namespace client {

using namespace platform;

void PopupSceneController::Describe(Description<PopupSceneController>& type) {
  type.Base<SceneController>().Members<&PopupSceneController::_monoController>();
}

Task<> PopupSceneController::NextDeactivation(IView& controller) {
  const auto source = std::make_shared<TaskSource<>>();
  controller.AddToDeactivateDisposables(Hold([source] { source->Complete(); }));
  return source->Task();
}

}  // namespace client
