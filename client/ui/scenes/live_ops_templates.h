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

// Greets the player with one.
class KinoaOfferClientNotification final : public IImmediateNotification {
 public:
  using Show = std::function<platform::Task<>(ScenesController&)>;

  KinoaOfferClientNotification(Greeting kind, Show show) : _kind(kind), _show(std::move(show)) {}

  std::optional<Greeting> GreetsWith() const override { return _kind; }
  platform::Task<bool> Handle(ScenesController& scenesController, InputState) override;

 private:
  Greeting _kind;
  Show _show;
};

}  // namespace client
