// The run's bridge in the tutorial's world. It doesn't change requests and answers, but reports each spin.
#pragma once

#include "client/integration/bridge/game_engine_bridge.h"
#include "platform/reactive/subject.h"

namespace client {

class TutorialGameEngineBridge final : public GameEngineBridge {
 public:
  // Raised when the engine has answered a spin, before anything of it is shown.
  platform::Observable<> SpinClicked() const { return _spin; }

  Reply<engine::SpinResponse> Spin(std::int32_t spinAmount) override;
  Reply<engine::PickEntityResponse> PickEntity(engine::PickEntityRequest request) override;

 private:
  platform::Subject<> _spin;
};

}  // namespace client
