// A sequence that finds each next element only when it is needed, so that it includes changes during the loop. `Step`
// is a small object that can be copied and has the function `T* Next()`. That returns the next element, or null at the
// end.
#pragma once

#include <cstddef>
#include <iterator>
#include <type_traits>
#include <utility>

namespace platform {

template <class Step>
class Walk {
 public:
  using Element = std::remove_pointer_t<decltype(std::declval<Step&>().Next())>;

  class Iterator {
   public:
    using value_type = Element;
    using difference_type = std::ptrdiff_t;

    explicit Iterator(Step step) : _step(std::move(step)), _current(_step.Next()) {}
    Element& operator*() const { return *_current; }
    Element* operator->() const { return _current; }
    Iterator& operator++() {
      _current = _step.Next();
      return *this;
    }
    void operator++(int) { ++*this; }
    bool operator==(std::default_sentinel_t) const { return _current == nullptr; }

   private:
    Step _step;
    Element* _current;
  };

  explicit Walk(Step step) : _step(std::move(step)) {}

  // Each loop starts again from the beginning.
  Iterator begin() const { return Iterator(_step); }
  std::default_sentinel_t end() const { return {}; }

  // For another step that is based on this one.
  const Step& Start() const { return _step; }

 private:
  Step _step;
};

}  // namespace platform
