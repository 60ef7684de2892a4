// A symbol as content describes it.
#pragma once

#include "engine/contracts/content.h"
#include "engine/contracts/context.h"
#include "engine/model/entity/component_controller.h"

namespace engine {

class SymbolEntityMetadata final : public IInGameEntityMetadata {
 public:
  platform::Ref<EntityGameComponentController> Components = platform::Make<EntityGameComponentController>();
  // What the symbol is worth by itself when it resolves in a spin.
  platform::Ref<const IValueProvider<std::int32_t>> Value;

  EntityType Type() const override { return EntityType::Symbol; }
  const EntityGameComponentController& GetComponents(bool isUpgraded) const override;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;

  static void Describe(platform::Description<SymbolEntityMetadata>& type);
};

}  // namespace engine
