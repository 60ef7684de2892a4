/*
 * Holds the parts of the request queue that don't depend on its request type: finding a page's
 * layer, reporting duplicates and removing requests late.
 */
#include "client/infra/requests/request_queue.h"

#include <fmt/format.h>

#include "client/utils/scene/node_extensions.h"
#include "platform/async/application.h"
#include "platform/core/log.h"
#include "platform/ui/canvas.h"

namespace client {

// The page may be the root of a scene. Then the canvas isn't above it, but below.
PageHeight::PageHeight(const platform::Component& page) {
  platform::Ptr<const platform::Canvas> canvas = page.GetNode().GetInParent<platform::Canvas>();
  if (!canvas) canvas = page.GetNode().GetInChildren<platform::Canvas>();
  _order = GetParentCanvasSortingOrder(canvas ? canvas->GetNode() : page.GetNode(), /*ignoreSelf=*/false);
}

namespace detail {

namespace {

// Both parameters are taken by value because the coroutine outlives the call that starts it.
platform::Task<> WithdrawLater(std::chrono::milliseconds delay, std::function<void()> withdraw) {
  co_await platform::Application::Loop().Delay(delay, platform::Clock::Scaled);
  withdraw();
}

}  // namespace

void LogDuplicateRequest(const RequestKey& key) {
  const std::string name = std::visit([](const auto& value) { return fmt::to_string(value); }, key);
  platform::Log::Error(fmt::format("A duplicate request has found from an object {}", name));
}

// Runs when a hold ends. Without an application there is no loop to wait on, so the request is
// then withdrawn at once, whatever the delay. Otherwise 0.25 seconds become 250 milliseconds, and
// `withdraw` runs after the caller has returned.
void WithdrawAfter(float seconds, std::function<void()> withdraw) {
  if (seconds <= 0 || !platform::Application::Exists()) return withdraw();
  const auto delay = std::chrono::round<std::chrono::milliseconds>(std::chrono::duration<float>(seconds));
  WithdrawLater(delay, std::move(withdraw)).Forget();
}

}  // namespace detail
}  // namespace client
