// Components that can be put on one symbol of a run, which then has them besides its own.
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
  // Empty for a booster of every hero.
  std::optional<engine::HeroType> HeroType;
  platform::Ref<EntityGameComponentController> Components = platform::Make<EntityGameComponentController>();

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<EntityBoosterMetadata>& type);

 private:
  void RequireComponents() const;
};

}  // namespace engine
