// Decides which entities a run can be offered at all. Rarities and weights are applied later.
#pragma once

#include <span>
#include <vector>

#include "engine/model/entity/component.h"
#include "engine/model/entity/entity_group.h"
#include "engine/model/enumerations/entity_types.h"
#include "engine/model/enumerations/run_types.h"

namespace engine {

class EntityUnlockedController;
class GameMetadataController;
class IEntityMetadata;

// The symbol is offered only while the run has a symbol or a relic of the group.
class AppearsInPickerOnlyIfAnyDependentEntityInInventoryComponent final : public IGameComponent {
 public:
  platform::Ref<const IEntityGroupProvider> EntityTypes;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<AppearsInPickerOnlyIfAnyDependentEntityInInventoryComponent>& type);
};

// The symbol is offered only while the feature is active in the run.
class OnlyIfFeatureAvailableComponent final : public IGameComponent {
 public:
  engine::FeatureType FeatureType = engine::FeatureType::Reroll;

  static void Describe(platform::Description<OnlyIfFeatureAvailableComponent>& type);
};

class EntityPoolController {
 public:
  EntityPoolController(const GameMetadataController& content, const EntityUnlockedController& unlocks)
      : _content(content), _unlocks(unlocks) {}

  // Filters all symbols or all relics, in content's order. Throws ArgumentException for any other type.
  std::vector<platform::Guid> GetFilteredEntityPool(const IGameContext& context, EntityType toGet) const;
  // Filters these ids and keeps their order. Ids that name no entity of the type are left out.
  std::vector<platform::Guid> GetFilteredEntityPool(const IGameContext& context, EntityType toGet,
                                                    std::span<const platform::Guid> entityIds) const;

 private:
  bool MayBeOffered(const IGameContext& context, const IEntityMetadata& entity) const;

  const GameMetadataController& _content;
  const EntityUnlockedController& _unlocks;
};

}  // namespace engine
