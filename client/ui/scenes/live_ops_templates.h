// Popups that live operations fill with a message. Messages come whenever they like, so two may want the same scene,
// and a faulty one must not stop whoever shows it.
#pragma once

#include "client/ui/scenes/popups.h"
#include "client/utils/logs/crashlytics_bridge.h"
#include "platform/async/application.h"
#include "platform/core/log.h"

namespace client {

// Waits until the scene is free. A failure is reported, and gives the default answer.
template <class TController>
platform::Task<ResponseOf<TController>> ShowLiveOpsTemplate(ScenesController& scenes, SceneConsts scene,
                                                            typename TController::Model model) {
  const auto isFree = [&scenes, scene] { return !scenes.GetLoadedSceneController(scene); };
  if (!isFree()) platform::Log::Warning("Already has an open KinoaPopup");
  co_await platform::Application::Loop().WaitUntil(isFree);
  try {
    co_return co_await ShowAndWaitForResponseAndCloseScene<TController>(scenes, scene, std::move(model));
  } catch (const platform::CancelledException&) {
    // Its scene was taken away, as at the end of a run.
  } catch (const std::exception& error) {
    CrashlyticsBridge::LogException(error);
  }
  co_return ResponseOf<TController>{};
}

}  // namespace client
