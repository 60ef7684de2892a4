#pragma once

#include "engine/logic/modifiers/modifier_handler.h"
#include "engine/model/entity/entity_group.h"

namespace engine {

// Keeps entities out of the run's pickers. When the modifier leaves, they can be offered again, even if another such
// modifier names them.
class ExcludeFromEntityPickPoolModifier final : public IGameModifier {
 public:
  platform::Ref<const IEntityGroupProvider> ExcludedEntities;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;

  static void Describe(platform::Description<ExcludeFromEntityPickPoolModifier>& type);
};

class ExcludeFromEntityPickPoolModifierHandler final : public BaseModifierHandler<ExcludeFromEntityPickPoolModifier> {
  void OnModifierAdded(const IGameContext& context, const ExcludeFromEntityPickPoolModifier& modifier) override;
  void OnModifierRemoved(const IGameContext& context, const ExcludeFromEntityPickPoolModifier& modifier) override;
};

}  // namespace engine
