// Nodes are the small language in which content says what items do: values, conditions and actions. A node is constant
// and shared by all runs and threads; everything that it works on comes from the context that it is given. Its setup is
// checked when content is validated and trusted afterwards. Errors are thrown to the caller.
//
// How often a node is evaluated is part of the rules, because each evaluation may take a random draw.
#pragma once

#include "engine/contracts/context.h"
#include "platform/core/described.h"

namespace engine {

[[noreturn]] void ThrowNoSpinContext();

// Throws for the context of a request.
inline IGameSpinContext& SpinContextOf(const IGameContext& context) {
  if (!context.AsSpinContext()) ThrowNoSpinContext();
  return *context.AsSpinContext();
}

// The base of values that depend on the source and the target.
template <class T, class Interface = IValueProvider<T>>
class BaseSpinValueProvider : public Interface {
 public:
  T Get(const IGameContext& context) const final { return ExecuteInternal(SpinContextOf(context)); }
  void AssertSetupValidity(IAssertTool&, IGameContainer&, platform::Ptr<const platform::Object>) const override {}

 protected:
  virtual T ExecuteInternal(IGameSpinContext& context) const = 0;
};

}  // namespace engine
