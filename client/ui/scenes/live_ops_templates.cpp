/*
 * Shows a live ops scene once no other instance of it is loaded, and turns a cancellation or
 * failure of the show into a plain false.
 */
#include "client/ui/scenes/live_ops_templates.h"

#include "client/ui/scenes/scenes_controller.h"
#include "client/utils/logs/crashlytics_bridge.h"
#include "platform/async/application.h"
#include "platform/core/log.h"

namespace client {

platform::Task<bool> ShowLiveOpsTemplate(ScenesController& scenes, SceneName scene,
                                         std::function<platform::Task<bool>()> show) {
  const auto isFree = [&scenes, scene] { return !scenes.GetLoadedSceneController(scene); };
  if (!isFree()) platform::Log::Warning("Already has an open KinoaPopup");
  co_await platform::Application::Loop().WaitUntil(isFree);
  try {
    // Awaited inside the try block, so that failures during the show reach these handlers.
    co_return co_await show();
  } catch (const platform::CancelledException&) {
    // The scene was closed by other code, for example at the end of a run.
  } catch (const std::exception& error) {
    CrashlyticsBridge::LogException(error);
  }
  // Reached after a cancellation or an error. Only the error is logged.
  co_return false;
}

platform::Task<bool> KinoaOfferClientNotification::Handle(ScenesController& scenesController, InputState) {
  // Whatever this returns is dropped, so Handle gives true as soon as it ends without throwing.
  co_await _show(scenesController);
  co_return true;
}

}  // namespace client
