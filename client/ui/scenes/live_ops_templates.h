// Popups that show a message of live operations. Messages can come at any time, so two may need the same scene. A
// faulty message must not stop the code that shows it.
#pragma once

#include <functional>

#include "client/integration/mirrors/notifications.h"
#include "client/ui/scenes/scene_consts.h"

namespace client {

// Waits until the scene is free, and then calls `show`. If that fails, reports it and returns false.
platform::Task<bool> ShowLiveOpsTemplate(ScenesController& scenes, SceneName scene,
                                         std::function<platform::Task<bool>()> show);

// Shows a pushed message to the player.
class KinoaOfferClientNotification final : public IImmediateNotification {
 public:
  using Show = std::function<platform::Task<>(ScenesController&)>;

  explicit KinoaOfferClientNotification(Show show) : _show(std::move(show)) {}

  platform::Task<bool> Handle(ScenesController& scenesController, InputState) override;

 private:
  Show _show;
};

}  // namespace client
