/*
 * Keeps the gate's turn for the running request and gives it back one frame after the request's
 * hold ends.
 */
#include "client/integration/bridge/engine_request_synchronizer.h"

#include "platform/async/application.h"

namespace client {

void EngineRequestSynchronizer::RequestCancelLastRequestIfTransient() {
  if (const CancelSource source = std::exchange(_lastRequestCancelSource, std::nullopt)) source->Cancel();
}

platform::Hold EngineRequestSynchronizer::Admit(platform::Hold turn, CancelSource requestCancelSource) {
  _turn = std::move(turn);
  _lastRequestCancelSource = std::move(requestCancelSource);
  return platform::Hold([this] { Release().Forget(); });
}

platform::Task<> EngineRequestSynchronizer::Release() {
  // The local keeps the turn until the frame has passed; the source goes at once, so a finished
  // request isn't cancelled.
  const platform::Hold turn = std::move(_turn);
  _lastRequestCancelSource.reset();
  co_await platform::Application::Loop().NextFrame();
}

}  // namespace client
