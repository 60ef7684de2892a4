/*
 * Takes the answer from the result's body; without a body, RefreshUnlockFlag leaves its flag's
 * value as it was.
 */
#include "client/infra/requests/unlock_query.h"

#include "client/contracts/meta_engine_bridge.h"

namespace client {

bool IsUnlocked(IMetaEngineBridge& bridge, const engine::IContentLocker& locker, bool otherwise) {
  const auto body = bridge.IsUnlocked(engine::GetIsUnlockedRequest{locker}).Result().Body;
  return body ? body->IsUnlocked : otherwise;
}

}  // namespace client
