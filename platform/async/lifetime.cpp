/*
 * Keeps a current lifetime for each thread and closes lifetimes in a fixed order: open waits,
 * closing callbacks, OnClose, and then the mark as destroyed.
 */
#include "platform/async/lifetime.h"

#include <utility>

#include "platform/async/task.h"

namespace platform {

namespace {

thread_local constinit Lifetime* currentLifetime = nullptr;

}  // namespace

Ptr<Lifetime> Lifetime::Current() { return currentLifetime; }

Lifetime* Lifetime::Exchange(Lifetime* current) { return std::exchange(currentLifetime, current); }

void Lifetime::Close() {
  if (IsClosed()) return;
  // Keeps this object alive if the steps below release the last other reference.
  const Ref<Lifetime> kept(this);
  _openWaits.Cancel();
  RunGuarded([this] { _closing.Cancel(); });
  OnClose();
  MarkDestroyed();
}

Ptr<Lifetime> Scoped::Owner() const {
  return _owner ? static_cast<Lifetime*>(const_cast<Mortal*>(_owner->Body)) : nullptr;
}

}  // namespace platform
