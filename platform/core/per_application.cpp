/*
 * Manages objects that exist once per running application. Create makes one at the first request
 * and records it, and the end of the application destroys them, the latest first, before another
 * application can start.
 */
#include "platform/core/per_application.h"

#include "platform/core/exception.h"
#include "platform/core/type_name.h"

namespace platform {

namespace {

std::atomic<ApplicationState*> runningState = nullptr;

}  // namespace

ApplicationState::ApplicationState(Mortal& keeper) : _keeper(keeper) {
  ApplicationState* none = nullptr;
  if (!runningState.compare_exchange_strong(none, this)) throw Exception("An application is running already");
}

ApplicationState::~ApplicationState() {
  // The destructor of one object may use another, which is then created again.
  while (!_made.empty()) {
    Kind& kind = *_made.back();
    // Must happen before Destroy, which may append a new entry through Create.
    _made.pop_back();
    ReleaseMemory(kind.Object);
    kind.Destroy(kind.Object);
    kind.Object = nullptr;
  }
  runningState = nullptr;
}

bool ApplicationState::Exists() { return runningState != nullptr; }

void* ApplicationState::Create(Kind& kind) {
  ApplicationState* const state = runningState;
  if (!state) throw Exception(ShortTypeName(kind.Type) + " needs a running application");
  const std::lock_guard lock(state->_mutex);
  // Checked under the lock, because another thread may have created the object in the meantime.
  if (kind.Object) return kind.Object;
  kind.Object = kind.Create();
  state->_made.push_back(&kind);
  if (std::this_thread::get_id() == state->_thread) ClaimMemory(kind.Object, {&state->_keeper, &kind.Type, kind.Size});
  return kind.Object;
}

}  // namespace platform
