// The description of a symbol picker in content, from which the pickers are created.
#pragma once

#include <cstdint>
#include <vector>

#include "engine/foundations/weighted_chance.h"
#include "engine/model/entity/entity_group.h"
#include "engine/model/enumerations/entity_types.h"
#include "engine/model/run/entity_pick.h"

namespace engine {

struct EntityPickMetadataEditorProxy final : IGameIntegrityTestable {
  std::int32_t TotalPickAmount = 3;
  std::vector<RarityType> ForceRarities;
  std::vector<platform::Guid> ForcedBoosterIds;
  std::int32_t AmountOfUpgraded = 0;
  bool IsSkippable = true;
  bool IsRerollable = true;
  // The options are drawn from this group. If it is absent, they are drawn from everything that the run may offer.
  platform::Ref<const IEntityGroupProvider> EntityPool;
  WeightedRarities WeightedChances;
  // Offered unchanged, instead of drawn options.
  platform::Ref<const IEntityGroupProvider> PredeterminedEntityIds;
  platform::OrderedMap<std::int32_t, platform::Guid> PredeterminedEntitiesPositions;  // positions start at 0

  static constexpr engine::EntityType EntityType = engine::EntityType::Symbol;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;

  static void Describe(platform::Description<EntityPickMetadataEditorProxy>& type);
};

}  // namespace engine
