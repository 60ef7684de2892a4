// Popups that live operations fill with a message. Messages come whenever they like, so two may want the same scene,
// and a faulty one must not stop whoever shows it.
#pragma once

#include <functional>

#include "client/integration/mirrors/notifications.h"
#include "client/ui/scenes/scene_consts.h"

namespace client {

// Waits until the scene is free, and then lets `show` open it. A failure is reported, and answers no.
platform::Task<bool> ShowLiveOpsTemplate(ScenesController& scenes, SceneName scene,
                                         std::function<platform::Task<bool>()> show);

// Shows the player one that was pushed.
class KinoaOfferClientNotification final : public IImmediateNotification {
 public:
  using Show = std::function<platform::Task<>(ScenesController&)>;

  explicit KinoaOfferClientNotification(Show show) : _show(std::move(show)) {}

  platform::Task<bool> Handle(ScenesController& scenesController, InputState) override;

 private:
  Show _show;
};

}  // namespace client
