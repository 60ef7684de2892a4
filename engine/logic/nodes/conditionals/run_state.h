// Conditions on the run as a whole.
#pragma once

#include <cstdint>

#include "engine/logic/nodes/conditionals/conditional.h"
#include "engine/model/entity/entity_group.h"
#include "engine/model/enumerations/run_types.h"

namespace engine {

struct IsInGameFeatureFlagUnlocked final : BaseConditional {
  engine::FeatureType FeatureType = engine::FeatureType::Reroll;

  bool ExecuteInternal(IGameSpinContext& context) const override;
  static void Describe(platform::Description<IsInGameFeatureFlagUnlocked>& type);
};

struct IsInTutorialConditional final : BaseConditional {
  bool ExecuteInternal(IGameSpinContext& context) const override;
  static void Describe(platform::Description<IsInTutorialConditional>& type);
};

// Counts symbols on the board and in the rest of the inventory.
struct IsTypeInInventory final : BaseConditional {
  platform::Ref<const IEntityGroupProvider> TypeProvider;
  bool ShouldIncludeDisbandedEntities = false;  // relics and symbols that are out of effect

  bool ExecuteInternal(IGameSpinContext& context) const override;
  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<IsTypeInInventory>& type);
};

}  // namespace engine
