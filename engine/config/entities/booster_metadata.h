// A booster is a list of components that a symbol of a run gets in addition to its own.
#pragma once

#include <optional>

#include "engine/foundations/assert_tool.h"
#include "engine/foundations/identifiable.h"
#include "engine/model/entity/component_controller.h"
#include "engine/model/enumerations/run_types.h"

namespace engine {

class EntityBoosterMetadata final : public platform::Object, public IUniqueIdentifiable, public IGameIntegrityTestable {
 public:
  RarityType Rarity = RarityType::Common;
  // Absent if the booster is for all heroes.
  std::optional<engine::HeroType> HeroType;
  platform::Ref<EntityGameComponentController> Components = platform::Make<EntityGameComponentController>();

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<EntityBoosterMetadata>& type);

 private:
  void RequireComponents() const;
};

}  // namespace engine
