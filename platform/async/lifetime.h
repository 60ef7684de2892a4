// The time for which the application or a scene is open, as its coroutines see it.
//
// Closing is not freeing. A coroutine keeps the lifetime that it belongs to, and so all services of that scope and its
// parents, in memory until it ends. A member coroutine belongs to the lifetime of its object; any other belongs to that
// of the code that started it.
//
// Closing ends its coroutines' open-ended waits (for an event, a stream, a condition, a player's answer), also those
// begun later, by throwing ScopeClosed in them. Waits for requests, loading and delays run to their end.
#pragma once

#include "platform/async/cancellation.h"
#include "platform/core/weak.h"

namespace platform {

// Teardown is never a player's answer, nor an error. So this is no kind of exception: it passes every handler that was
// written for a cancel button or a failure, and ends its task as cancelled. Whoever catches everything rethrows it.
struct ScopeClosed {};

class Lifetime : public Mortal {
 public:
  // Makes a lifetime that of the running code, until the end of the block.
  class Entered {
   public:
    explicit Entered(Lifetime& lifetime) : _outer(Exchange(&lifetime)) {}
    Entered(const Entered&) = delete;
    ~Entered() { Exchange(_outer); }

   private:
    Lifetime* _outer;
  };

  // That of the running code; absent outside of an application.
  static Ptr<Lifetime> Current();

  // True from the moment that closing begins. Weak pointers to its services turn absent when closing is done.
  bool IsClosed() const { return _openWaits.IsCancelled(); }
  CancellationToken Token() const { return _closing.Token(); }

  // Does nothing the second time.
  void Close();

 protected:
  // After the waits have ended and the token has been cancelled.
  virtual void OnClose() {}

 private:
  friend class TaskPromiseBase;
  friend class TaskState;

  // Never inlined: a coroutine may have changed threads since it last looked.
  [[gnu::noinline]] static Lifetime* Exchange(Lifetime* current);

  CancellationSource _openWaits;
  CancellationSource _closing;
};

// A counted object that knows its lifetime without keeping it: nodes and components. Its member coroutines keep both.
// No constructor or destructor may start one.
class Scoped : public Mortal {
 public:
  // Absent once that has been freed.
  Ptr<Lifetime> Owner() const;
  void SetOwner(Lifetime& owner) { _owner = owner.GetLife(); }

 private:
  Ref<const Life> _owner;
};

}  // namespace platform
