/*
 * Check reports a missing PreUpdateManager because InternalInit uses it without a test; the
 * subscription made there ends when the UpdateManager is destroyed.
 */
#include "client/utils/spare/update_managers.h"

#include "platform/scene/problems.h"

namespace client {

using namespace platform;

void UpdateManager::Check(Problems& problems) const {
  if (!GetNode().Get<PreUpdateManager>()) problems.Add("an UpdateManager needs a PreUpdateManager beside it");
}

void UpdateManager::InternalInit() {
  GetNode().Get<PreUpdateManager>()->OnPreUpdate.Add([this] { OnPreUpdate.SafeInvoke(); }).AddTo(UntilDestroyed());
}

}  // namespace client
