/*
 * Passes the event of a neighbouring PreUpdateManager on through UpdateManager, and keeps a flag
 * for each application that is set when it quits. The flag can't change before
 * IsQuittingManager::Initialize has run.
 */
#include "client/utils/scene/update_managers.h"

#include "platform/core/log.h"
#include "platform/device/application_events.h"
#include "platform/scene/problems.h"

namespace client {

using namespace platform;

namespace {

struct QuittingFlag {
  ReactiveProperty<bool> IsQuitting;
  Subscription Listening;
};

}  // namespace

void UpdateManager::Check(Problems& problems) const {
  if (!GetNode().Get<PreUpdateManager>()) problems.Add("an UpdateManager needs a PreUpdateManager beside it");
}

void UpdateManager::InternalInit() {
  // Relies on the neighbour that Check demands. SafeInvoke guards each handler, so one that throws
  // doesn't keep the others from running.
  GetNode().Get<PreUpdateManager>()->OnPreUpdate.Add([this] { OnPreUpdate.SafeInvoke(); }).AddTo(UntilDestroyed());
}

void IsQuittingManager::Initialize() {
  QuittingFlag& flag = PerApplication<QuittingFlag>();
  flag.Listening = TheApplicationEvents().Quitting.Add([&flag] {
    // One signal is enough, so the handler ends its own subscription. Nothing here sets the flag
    // back.
    flag.Listening.Dispose();
    Log::Error("Application is Quitting");
    flag.IsQuitting.Set(true);
  });
}

ReadOnlyReactiveProperty<bool> IsQuittingManager::IsQuitting() { return PerApplication<QuittingFlag>().IsQuitting; }

}  // namespace client
