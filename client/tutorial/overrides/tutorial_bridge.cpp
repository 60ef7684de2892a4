#include "client/tutorial/overrides/tutorial_bridge.h"

#include "platform/core/log.h"

namespace client {

Reply<engine::SpinResponse> TutorialGameEngineBridge::Spin(std::int32_t spinAmount) {
  platform::Log::Info("tutorial spin");
  const auto answer = co_await GameEngineBridge::Spin(spinAmount);
  _spin.OnNext();
  co_return answer;
}

Reply<engine::PickEntityResponse> TutorialGameEngineBridge::PickEntity(engine::PickEntityRequest request) {
  platform::Log::Warning("tutorial spin");
  return GameEngineBridge::PickEntity(std::move(request));
}

}  // namespace client
