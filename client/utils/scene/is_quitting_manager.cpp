/*
 * Keeps one flag for each application, which turns true at the Quitting event, provided that
 * Initialize has run before.
 */
#include "client/utils/scene/is_quitting_manager.h"

#include "platform/async/application.h"
#include "platform/core/log.h"
#include "platform/device/application_events.h"

namespace client {

using namespace platform;

namespace {

struct QuittingFlag {
  ReactiveProperty<bool> IsQuitting;
  Subscription Listening;
};

}  // namespace

void IsQuittingManager::Initialize() {
  QuittingFlag& flag = PerApplication<QuittingFlag>();
  flag.Listening = TheApplicationEvents().Quitting.Add([&flag] {
    // The handler removes itself first, so a repeated event neither logs nor sets the flag again.
    flag.Listening.Dispose();
    Log::Error("Application is Quitting");
    flag.IsQuitting.Set(true);
  });
}

ReadOnlyReactiveProperty<bool> IsQuittingManager::IsQuitting() { return PerApplication<QuittingFlag>().IsQuitting; }

}  // namespace client
