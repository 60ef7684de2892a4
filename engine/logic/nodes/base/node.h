// Nodes are the little language in which content says what items do: values, conditions and actions. A node is
// constant and shared by every run and thread; all that it works on comes from the context that it is given. It checks
// its setup when content is validated, and afterwards trusts it: what goes wrong is thrown to whoever asked.
//
// How often a node is evaluated is part of the rules, since any of them may draw a random number.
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

// A value that depends on who acts on whom.
template <class T, class Interface = IValueProvider<T>>
class BaseSpinValueProvider : public Interface {
 public:
  T Get(const IGameContext& context) const final { return ExecuteInternal(SpinContextOf(context)); }
  void AssertSetupValidity(IAssertTool&, IGameContainer&, platform::Ptr<const platform::Object>) const override {}

 protected:
  virtual T ExecuteInternal(IGameSpinContext& context) const = 0;
};

}  // namespace engine
