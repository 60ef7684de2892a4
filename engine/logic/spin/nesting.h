#pragma once

#include "platform/core/exception.h"

namespace engine {

// Stops endless recursion. Items trigger each other, and content can connect them in a circle, which would overflow the
// stack. So each function that may lead back to itself creates one of these objects. The constructor throws when there
// are too many of them. It then keeps throwing until the outermost call has ended, because the items of a circle may
// branch, and each branch would be followed otherwise.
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
  static constexpr int Cut = 1 << 16;  // added to the depth while the constructor keeps throwing
  static inline thread_local constinit int _depth = 0;
};

}  // namespace engine
