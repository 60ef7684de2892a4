#pragma once

#include "platform/core/exception.h"

namespace engine {

// Items set one another off, and content can tie them into a circle. That must end before the stack does: one of these
// stands in each call that may lead to itself, and throws when there are too many. It then keeps throwing until
// the outermost call has ended, since a circle that forks would otherwise be followed down every one of its branches.
class Nesting {
 public:
  Nesting() {
    if (_depth >= Limit) Refuse();
    ++_depth;
  }
  Nesting(const Nesting&) = delete;
  ~Nesting() {
    if (--_depth == Cut) _depth = 0;
  }

 private:
  [[noreturn]] static void Refuse() {
    _depth |= Cut;
    throw platform::Exception("Items keep setting one another off");
  }

  static constexpr int Limit = 128;
  static constexpr int Cut = 1 << 16;  // added to the depth for as long as it keeps throwing
  static inline thread_local constinit int _depth = 0;
};

}  // namespace engine
