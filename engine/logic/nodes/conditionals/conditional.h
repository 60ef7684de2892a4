// Conditions on an activation: on its source, its target, and their places.
#pragma once

#include <vector>

#include "engine/logic/nodes/base/node.h"

namespace engine {

class BaseConditional : public BaseSpinValueProvider<bool> {};

// True when all of its parts are. Evaluates them in order and stops at the first that is false.
class BaseConditionalContainer : public BaseConditional {
 public:
  std::vector<platform::Ref<const BaseConditional>> SubConditionals;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<BaseConditionalContainer>& type);

 protected:
  bool ExecuteInternal(IGameSpinContext& context) const override;
};

}  // namespace engine
