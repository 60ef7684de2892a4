#pragma once

#include "platform/core/exception.h"

namespace engine {

// Items set one another off, and content can tie them into a circle. That must end before the stack does: one of these
// stands in each call that may lead to itself, and throws when there are too many. It then keeps throwing until
// the outermost call has ended, since a circle that forks would otherwise be followed down every one of its branches.
class Nesting {
 public:
  Nesting() {
    if (_depth == Limit) _isCut = true;
    if (_isCut) Refuse();
    ++_depth;
  }
  Nesting(const Nesting&) = delete;
  ~Nesting() {
    if (--_depth == 0) _isCut = false;
  }

 private:
  [[noreturn]] static void Refuse() { throw platform::Exception("Items keep setting one another off"); }

  static constexpr int Limit = 128;
  static inline thread_local constinit int _depth = 0;
  static inline thread_local constinit bool _isCut = false;
};

}  // namespace engine
