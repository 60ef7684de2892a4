#pragma once

#include "engine/model/entity/component_controller.h"

namespace engine {

// An effect that reaches only neighbours, unless content or, for one spin, another item removes this limit.
class BaseAdjacencyOptionalComponent : public IGameComponent {
 public:
  bool RequiresAdjacency = true;

  bool IsAdjacencyRequired(const IEntityDecorator& holder) const;
  // Whether the context's source reaches its target.
  bool Reaches(const IGameSpinContext& context) const;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<BaseAdjacencyOptionalComponent>& type);
};

}  // namespace engine
