// The run's bridge in the tutorial's world. It changes no request and no answer.
#pragma once

#include "client/integration/bridge/game_engine_bridge.h"
#include "platform/reactive/subject.h"

namespace client {

class TutorialGameEngineBridge final : public GameEngineBridge {
 public:
  // The engine has answered a spin, and nothing of it has been shown yet.
  platform::Observable<> SpinClicked() const { return _spin; }

  Reply<engine::SpinResponse> Spin(std::int32_t spinAmount) override;
  Reply<engine::PickEntityResponse> PickEntity(engine::PickEntityRequest request) override;

 private:
  platform::Subject<> _spin;
};

}  // namespace client
