// Yes-or-no questions about an activation: who acts, on whom, and where they stand.
#pragma once

#include <vector>

#include "engine/logic/nodes/base/node.h"

namespace engine {

class BaseConditional : public BaseSpinValueProvider<bool> {};

// True when all of its parts are; asks them in order, and no further than it has to.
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
