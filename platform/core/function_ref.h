// A reference to a function, for passing it to another function. It must not be stored.
#pragma once

#include <memory>
#include <type_traits>
#include <utility>

namespace platform {

template <class Signature>
class FunctionRef;

template <class Result, class... Arguments>
class FunctionRef<Result(Arguments...)> {
 public:
  // Without the first condition, copying a FunctionRef that isn't const would choose this
  // constructor, and the copy would refer to the other reference instead of its function.
  template <class Function>
    requires(!std::is_same_v<std::remove_cvref_t<Function>, FunctionRef> &&
             std::is_invocable_r_v<Result, Function&, Arguments...>)
  FunctionRef(Function&& function)
      : _function(const_cast<void*>(static_cast<const void*>(std::addressof(function)))),
        _call([](void* target, Arguments... arguments) -> Result {
          // Only this lambda still knows the type behind the void*. It captures nothing, so it
          // converts to a plain function pointer.
          return (*static_cast<std::remove_reference_t<Function>*>(target))(std::forward<Arguments>(arguments)...);
        }) {}

  Result operator()(Arguments... arguments) const { return _call(_function, std::forward<Arguments>(arguments)...); }

 private:
  // Not owned, so the function object must outlive this reference.
  void* _function;
  Result (*_call)(void*, Arguments...);
};

}  // namespace platform
