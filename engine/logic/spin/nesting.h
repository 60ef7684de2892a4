#pragma once

#include "platform/exception.h"

namespace engine {

// Items set one another off, and content can tie them into a circle. That must end before the stack does: one of these
// stands in each call that may lead to itself, and throws when there are too many.
class Nesting {
 public:
  Nesting() {
    if (_depth == Limit) throw platform::Exception("Items keep setting one another off");
    ++_depth;
  }
  Nesting(const Nesting&) = delete;
  ~Nesting() { --_depth; }

 private:
  static constexpr int Limit = 128;
  static inline thread_local constinit int _depth = 0;
};

}  // namespace engine
