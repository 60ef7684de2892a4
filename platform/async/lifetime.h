// The time during which the application or a scene is open, for coroutines.
//
// Closing a lifetime doesn't free it. Each coroutine belongs to a lifetime, and keeps it and all services of its scope
// and parent scopes in memory until the coroutine ends. A member coroutine belongs to the lifetime of its object. Other
// coroutines belong to the lifetime of the code that started them.
//
// Closing ends all waits in its coroutines that could last forever: for an event, a stream, a condition or a player's
// answer. They throw ScopeClosed, and so do such waits that start later. Waits for requests, loading and delays
// continue to their end.
#pragma once

#include "platform/async/cancellation.h"
#include "platform/core/weak.h"

namespace platform {

// Thrown by waits when their scope closes. It doesn't derive from any exception class, because closing is neither an
// answer nor an error: so it passes all handlers for those, and its task ends as cancelled. Code that catches
// everything must rethrow it.
struct ScopeClosed {};

class Lifetime : public Mortal {
 public:
  // Sets the current lifetime until the end of the block.
  class Entered {
   public:
    explicit Entered(Lifetime& lifetime) : _outer(Exchange(&lifetime)) {}
    Entered(const Entered&) = delete;
    ~Entered() { Exchange(_outer); }

   private:
    Lifetime* _outer;
  };

  // The current lifetime. Absent outside of an application.
  static Ptr<Lifetime> Current();

  // True as soon as closing starts. Weak pointers to the services become absent only when it has finished.
  bool IsClosed() const { return _openWaits.IsCancelled(); }
  CancellationToken Token() const { return _closing.Token(); }

  // Does nothing if it was called before.
  void Close();

 protected:
  // Called after the waits have ended and the token has been cancelled.
  virtual void OnClose() {}

 private:
  friend class TaskPromiseBase;
  friend class TaskState;

  // Must not be inlined, because a coroutine may continue on another thread, and the compiler would reuse the old
  // thread's variable.
  [[gnu::noinline]] static Lifetime* Exchange(Lifetime* current);

  CancellationSource _openWaits;
  CancellationSource _closing;
};

// A counted object that knows its lifetime without keeping it alive, such as a node or a component. Its member
// coroutines keep both alive. Its constructor and destructor must not start coroutines.
class Scoped : public Mortal {
 public:
  // Absent if the lifetime has been freed.
  Ptr<Lifetime> Owner() const;
  void SetOwner(Lifetime& owner) { _owner = owner.GetLife(); }

 private:
  Ref<const Life> _owner;
};

}  // namespace platform
